import { startPlugin } from '@/commons/plugin'
import { readText } from '@/commons/storage'

const shieldId = 'shieldPage'

/**
 * Covers the app, message boxes included, while an iPhone's screen is being recorded. Android refuses recordings by
 * itself.
 */
export function listenCaptureHandle(): void {
  startPlugin('iosCaptureListnener', {
    iosSuc: (isRecording: unknown) => showShield(!!isRecording && readText('enablePrevent') !== 'false'),
    iosFailed: () => console.info('系统版本低于ios11，不支持录屏监听'),
  })
}

function showShield(isShown: boolean): void {
  let shield = document.getElementById(shieldId)
  if (!shield) {
    shield = document.createElement('div')
    shield.id = shieldId
    shield.style.cssText = 'position:fixed;inset:0;z-index:2147483647;background:#000'
    document.body.append(shield)
  }
  shield.hidden = !isShown
}
