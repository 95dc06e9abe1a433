import { readJson } from '@/commons/storage'
import type { WatermarkRule } from '@/commons/watermark'
import { useCourseStore } from '@/store/course/course'

/* What the firm has set for the videos and audios of courses. */

export function mayChangeSpeed(): boolean {
  return !!Number(useCourseStore().courseRule?.processRule.TIME_PLAY)
}

export function hasWatermark(): boolean {
  const rule = readJson<WatermarkRule>('COURSE_WATERMAKING')
  return !!rule?.influence?.includes('course') && String(rule.video?.open) === 'true'
}
