import { isAndroid } from '../env'
import { defineTexts } from '../texts'
import { hasShell } from './shell'

const texts = defineTexts({
  zh: { forbidden: '请在手机设置中允许本应用使用相机和相册' },
  en: { forbidden: 'Allow this app to use the camera and your photos in the phone’s settings' },
})

/**
 * Why the phone gave no picture, in words; empty where nobody knows. Android says nothing where the learner has once
 * forbidden it, and asks them no more.
 */
export function cameraRefusal(reason?: unknown): string {
  if (reason && typeof reason === 'string') return reason
  return isAndroid && hasShell() ? texts.forbidden : ''
}
