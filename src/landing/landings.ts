import { queryIn } from '@/commons/address/queryIn'

/** By which page somebody comes in. */
export type Door = 'dingtalk' | 'free' | 'wechat' | 'work-wechat'

export type Landing = {
  /** Where the code that the learner brings is exchanged for a session. */
  exchange: string
  /** The app's address for a learner who is signed in. */
  welcome: string
  /** The app's address for one whom the platform doesn't know. */
  stranger: string
  login: string
  /** The app's own path that the learner was heading for, where the door knows it. */
  target?: string
  /** Where the messenger is asked for another code, if the app can do so. */
  anew?: string
}

/** What a landing page does with the address by which it was opened. */
export function landingOf(door: Door, page: URL): Landing {
  const value = valuesOf(page.search)
  const { company, path } = destinationOf(value('state'), value('path'))
  const app = (companyId: string, qrSwitch = value('qrswitch')): string =>
    `${new URL('./', page)}${queryOf({ controlsSwitch: qrSwitch, company_id: companyId })}#`
  const exchange = (way: string, query: Record<string, string>): string =>
    `/api/v1/security-center/${way}/auth${queryOf({ code: value('code'), ...query, ...device() })}`

  switch (door) {
    case 'dingtalk':
      return {
        exchange: exchange('free-login', { companyId: company, type: '1', loginType: '1' }),
        ...leadTo(company, path, app(company, '0')),
      }
    case 'work-wechat':
      return {
        exchange: exchange('free-login', { companyId: company, loginType: '4' }),
        ...leadTo(company, path, app(company)),
      }
    case 'wechat': {
      const type = value('type')
      return {
        exchange: type
          ? exchange('xiaoke', { companyId: value('companyId'), type })
          : exchange('celebrity', { companyId: value('state') }),
        ...leadHome(app(value('state'))),
      }
    }
    case 'free': {
      return {
        // The platform alone can read the ticket: its key must not lie in a page that everybody can open.
        exchange: exchange('free-login', {
          code: value('ticket'),
          companyId: value('companyId'),
          type: '1',
          loginType: value('loginType') || '2',
          ticketType: value('ticketType'),
        }),
        ...leadHome(app(value('companyId'))),
      }
    }
  }
}

/** What is missing counts as empty. */
export function valuesOf(search: string): (name: string) => string {
  const query = queryIn(search)
  return (name) => query.get(name) ?? ''
}

/**
 * The learner's firm and, behind a comma, the path that they were heading for, with "@" for each "&". One that is too long
 * for WeCom comes by itself.
 */
function destinationOf(state: string, longPath: string): { company: string; path: string } {
  const [company = '', path = longPath || '/home'] = state.split(',')
  return { company, path: path.replaceAll('@', '&') }
}

type Ways = Omit<Landing, 'exchange'>

function leadTo(organization: string, path: string, app: string): Ways {
  // The login page joins the path's own parameters on again.
  const login = `${app}/login?loginPath=${path}`
  return {
    welcome: `${app}/qrScan?autoPath=${encodeURIComponent(path)}`,
    stranger: login,
    login,
    target: path,
    anew: `${app}/qrScan${queryOf({ organization, path1: path })}`,
  }
}

function leadHome(app: string): Ways {
  return { welcome: `${app}/home`, stranger: `${app}/home`, login: `${app}/login` }
}

function device(): Record<string, string> {
  return { system: navigator.platform, terminal: navigator.vendor }
}

function queryOf(values: Record<string, string>): string {
  const pairs = Object.entries(values).map(([name, value]) => `${name}=${encodeURIComponent(value)}`)
  return `?${pairs.join('&')}`
}
