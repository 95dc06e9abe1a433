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
  /** Commands to the web statistics, where the hosting page has them: the second one names the site. */
  _tvl_aq?: [string, string?][]
  /** iOS: the event of an opened notification that came before the app could listen. */
  firstNotification?: Event
  /** Safari: fetches what it has failed to load ahead, and would miss on a fresh page, too. */
  fetchLostFiles: () => Promise<unknown>
  /** Shows, in place of the start-up cover, that the app's files did not arrive. */
  showStartFailure: () => void
}

interface ImportMetaEnv {
  readonly VITE_PROXY_VERSION: string
  readonly VITE_USE_PROXY: string
  readonly VITE_FIELD_KEY: string
  readonly VITE_TRUSTED_SITES: string
  readonly VITE_PLATFORM_HOSTS: string
  readonly VITE_UPLOAD_PATHS: string
  readonly VITE_LIVE_SITE: string
  readonly VITE_LIVE_PLAYER: string
  readonly VITE_MESSAGING: string
  readonly VITE_MESSAGING_KEY: string
  readonly VITE_WHITEBOARD: string
  readonly VITE_HOSTED_PLAYER: string
  readonly VITE_SHARE_SERVICE: string
  readonly VITE_WECHAT_SITE: string
  readonly VITE_DINGTALK_SITE: string
  readonly VITE_WECHAT_SCRIPT: string
  readonly VITE_DINGTALK_SCRIPT: string
  readonly VITE_LIGHT_LEARNING_SITE: string
  readonly VITE_SPEECH_SERVICE: string
  readonly VITE_STATISTICS_SITE: string
  readonly VITE_TIME_ZONE: string
}
