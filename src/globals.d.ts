/// <reference types="vite/client" />

/** What the hosting page, a firm's own code and the app share. The hosting page sets the edition first. */
interface Window {
  _domain_: string
  _version_: string
  _nginxVersion_: string
  _isOpenChangeSite_: boolean
  _isOpenProxy: boolean
  _wechatTitle_: string
  companyId: string
  companyName: string
  corporateIdentity: string
  sponsor: string
  undertake: string
  hotline: string
  _app_url_temp_root: string
  /** Shows, in place of the start-up cover, that the app's files did not arrive. */
  showStartFailure: () => void

  /** Modules of the customer firm's own code, and how that code asks for more of them. */
  tvlBlackBoxVersion?: string
  tvlCustomModules?: import('./custom/customModules').CustomModules | null
  customCssLoad?: boolean
  customRequire: (moduleName: string) => Promise<void>

  /** WeChat's functions for pages, where the page has their script. */
  wx?: import('./commons/jweixinConfig').WeChatSdk
  /** The scanner of a customer firm's own app. */
  tvlAppScanQRCode?: () => Promise<string>

  /** Some shells around the partner page hold the learner's token. */
  Token?: { getToken: () => string | undefined }
}

interface ImportMetaEnv {
  readonly VITE_FIELD_KEY: string
  readonly VITE_TRUSTED_SITES: string
  readonly VITE_PLATFORM_HOSTS: string
  readonly VITE_LIVE_SITE: string
  readonly VITE_SHARE_SERVICE: string
}
