import { readText } from '@/commons/storage'

const chinese = {
  noNetwork: '网络连接失败，请检查网络后重试',
  retry: '重试',
  signedIn: '登录成功正在跳转...',
  byAccount: '使用账号登录',
  otherAccount: (name: string) => `此前登录的是${name}的账号，而此链接将登录另一个账号。`,
  stay: (name: string) => `继续使用${name}的账号`,
  change: '切换账号',
  /** Why a firm's people can't come in. */
  closedFirms: {
    90123: '企业不存在',
    90128: '企业未生效',
    90127: '企业已过期',
    90129: '企业已被禁用',
    90132: '当前登录人数已达最大在线数，请稍后再试',
  } as Partial<Record<string, string>>,
}

const english: typeof chinese = {
  noNetwork: 'No connection. Please check your network and try again.',
  retry: 'Try again',
  signedIn: 'You are signed in. One moment ...',
  byAccount: 'Sign in with your account',
  otherAccount: (name) => `${name} was signed in here last, and this link signs in somebody else.`,
  stay: (name) => `Go on as ${name}`,
  change: 'Switch accounts',
  closedFirms: {
    90123: 'This company does not exist.',
    90128: 'This company is not active yet.',
    90127: 'This company’s subscription has expired.',
    90129: 'This company has been disabled.',
    90132: 'Too many people are signed in. Please try again later.',
  },
}

/** The app's own texts would bring its libraries along. */
export const landingTexts = readText('LanguageSelection') === 'en' ? english : chinese
