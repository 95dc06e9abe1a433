export type Settings = {
  global: {
    /** Root of the sign-in service. */
    oauthUrl: string
    hostName: string
    backendUrl: string
    shareUrl: string
    genseeUrl: string
    urlRoot: string
    /** Version segment of the proxy path; empty where requests reach the platform directly. */
    appVersion: string
    client_id: number
    version: string
    DOWNLOADDIR: string
    START_IMGS: string
    SIMPLA_DOWNLOAD_DIR: string
  }
  dl: {
    dlcourse: 'course'
    dlknowledge: 'knowledge'
    dlsubject: 'subject'
    /** Local storage key of the download list. */
    dbTag: 'downloadInfo'
    doing: 10
    waiting: 11
    finish: 12
  }
}

/** The first part of the paths by which requests reach the platform through the proxy. */
export function proxyPartOf(version: string): string {
  return `v${version.replace(/\./g, '')}`
}

/** The values that follow from the edition. A new record each time: callers may change their copy. */
export function settings(): Settings {
  const { _domain_: domain, _isOpenProxy: useProxy } = window
  const host = domain.split('/').slice(0, 3).join('/')
  const proxyVersion = useProxy ? proxyPartOf(window._nginxVersion_) : ''

  return {
    global: {
      oauthUrl: useProxy ? `${host}/${proxyVersion}/oauth/` : `${host}/oauth`,
      hostName: host,
      backendUrl: `${host}/${proxyVersion}`,
      shareUrl: `${domain.slice(0, domain.lastIndexOf('/'))}/share`,
      genseeUrl: import.meta.env.VITE_LIVE_SITE ?? '',
      urlRoot: 'api/v1/',
      appVersion: proxyVersion,
      client_id: 999,
      version: window._version_,
      DOWNLOADDIR: 'download_files',
      START_IMGS: 'start_imgs',
      SIMPLA_DOWNLOAD_DIR: 'simple_download',
    },
    dl: {
      dlcourse: 'course',
      dlknowledge: 'knowledge',
      dlsubject: 'subject',
      dbTag: 'downloadInfo',
      doing: 10,
      waiting: 11,
      finish: 12,
    },
  }
}
