import { startPlugin } from '@/commons/plugin'

/** What the platform notes of the learner's device. */
export function deviceOf(): { terminal: string; system: string } {
  const device = startPlugin('getDeviceItem')
  return {
    terminal: device?.model ?? navigator.vendor,
    system: device?.version ?? navigator.platform,
  }
}
