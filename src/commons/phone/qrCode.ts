import { customScanner } from './customScan'
import { commonsStrings } from '@/commons/i18n'
import { openOnce } from '@/commons/openOnce'
import { startPlugin } from '@/commons/plugin'
import { readText } from '@/commons/storage'
import { defineTexts } from '@/commons/texts'
import { showToast } from '@/commons/toast'

const scanStrings = defineTexts({
  zh: { failed: '扫描失败,原因: ', noCamera: '您的相机权限未打开', firmFailed: '调起扫一扫失败' },
  en: {
    failed: 'Scanning failed: ',
    noCamera: 'the app may not use your camera',
    firmFailed: 'The scanner could not be opened',
  },
})

type Heard = (text: string) => void

/**
 * Scans a QR code: with the customer firm's own scanner where the visit came through one, else with the phone's.
 * `scanned` hears the code's text; `typed` hears a code that the learner entered by hand. Neither hears of a scan
 * that was given up.
 */
export function qrSign(scanned: Heard, typed?: Heard): Promise<void> {
  return openOnce('scanner', () => scan(scanned, typed))
}

async function scan(scanned: Heard, typed?: Heard): Promise<void> {
  const answer = (text?: string): void => void (text && scanned(text))
  try {
    const scanOfFirm = await customScanner()
    if (!scanOfFirm) return scanByPhone(answer, typed)
    await scanOfFirm().then(answer, (reason) => showToast(String(reason || scanStrings.firmFailed)))
  } catch (failure) {
    showToast(`qr: ${failure instanceof Error ? failure.message : String(failure)}`)
  }
}

function scanByPhone(answer: (text?: string) => void, typed?: Heard): void {
  startPlugin('scanner', {
    androidParams: [],
    iosParams: {
      frontCamera: false,
      flipCameraButton: false,
      torchButton: true,
      torchOn: false,
      prompt: commonsStrings.qrCodeprompt,
      resultMilliseconds: 500,
      formats: 'QR_CODE',
      orientation: 'portrait',
      animations: false,
      successBeep: true,
      language: readText('LanguageSelection'),
    },
    androidSuc: (result: string) => {
      const { code, text } = JSON.parse(result) as { code: string; text: string }
      if (code === '1') answer(text)
      else typed?.(text)
    },
    iosSuc: (result: { text?: string }) => answer(result.text),
    failed: (reason?: string) => showToast(scanStrings.failed + (reason || scanStrings.noCamera)),
  })
}
