import { readJson } from '@/commons/storage'

type ScanOfFirm = () => Promise<string>

declare global {
  interface Window {
    tvlAppScanQRCode?: ScanOfFirm
  }
}

/**
 * The scanner that a customer firm's app brings along, for visits that came through the firm's own sign-in page.
 * Its script lies on the platform's server under the firm's id.
 */
export async function customScanner(): Promise<ScanOfFirm | undefined> {
  const visit = readJson<{ qrSwitch?: number | string; companyId?: string }>(
    'freeAuthAppScan',
    'sessionStorage',
  )
  const companyId = String(visit?.companyId ?? '')
  // The id comes from a page address: with a path in it, it would choose any file of the server.
  if (Number(visit?.qrSwitch) !== 1 || !/^[\w-]+$/.test(companyId)) return undefined

  if (!window.tvlAppScanQRCode) await loadScript(`../bridge/callScanBridge-${companyId}.js?_r=${Date.now()}`)
  return window.tvlAppScanQRCode
}

function loadScript(address: string): Promise<void> {
  return new Promise((resolve) => {
    const script = document.createElement('script')
    script.src = address
    script.onload = () => resolve()
    script.onerror = () => {
      console.error(`getQRRemoteJS: ${address}`)
      resolve()
    }
    document.head.append(script)
  })
}
