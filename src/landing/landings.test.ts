import { expect, it } from 'vitest'
import { landingOf, type Door } from './landings'

const place = 'https://learn.example/app/wechat'
const app = (query: string) => `${place}/?${query}#`

it.each<{ door: Door; query: string; asks: string; leads: string; or: string }>([
  {
    door: 'dingtalk',
    query: 'code=X&state=C1,/study/course/detail/9@from=a',
    asks: '/free-login/auth?code=X&companyId=C1&type=1&loginType=1&',
    leads: `${app('controlsSwitch=0&company_id=C1')}/qrScan?autoPath=%2Fstudy%2Fcourse%2Fdetail%2F9%26from%3Da`,
    or: `${app('controlsSwitch=0&company_id=C1')}/login?loginPath=/study/course/detail/9&from=a`,
  },
  {
    door: 'work-wechat',
    query: 'code=X&state=C1&qrswitch=1',
    asks: '/free-login/auth?code=X&companyId=C1&loginType=4&',
    leads: `${app('controlsSwitch=1&company_id=C1')}/qrScan?autoPath=%2Fhome`,
    or: `${app('controlsSwitch=1&company_id=C1')}/login?loginPath=/home`,
  },
  {
    door: 'work-wechat',
    query: 'path=%2Fhome%3FclassId%3D9%40signId%3D8&code=X&state=C1',
    asks: '/free-login/auth?code=X&companyId=C1&loginType=4&',
    leads: `${app('controlsSwitch=&company_id=C1')}/qrScan?autoPath=%2Fhome%3FclassId%3D9%26signId%3D8`,
    or: `${app('controlsSwitch=&company_id=C1')}/login?loginPath=/home?classId=9&signId=8`,
  },
  {
    door: 'wechat',
    query: 'code=X&state=C1',
    asks: '/celebrity/auth?code=X&companyId=C1&',
    leads: `${app('controlsSwitch=&company_id=C1')}/home`,
    or: `${app('controlsSwitch=&company_id=C1')}/home`,
  },
  {
    door: 'wechat',
    query: 'code=X&state=C1&companyId=C2&type=3',
    asks: '/xiaoke/auth?code=X&companyId=C2&type=3&',
    leads: `${app('controlsSwitch=&company_id=C1')}/home`,
    or: `${app('controlsSwitch=&company_id=C1')}/home`,
  },
  {
    // The ticket stays as it came: its "+" is no blank, and an "&" in it adds nothing to the question.
    door: 'free',
    query: 'ticket=a+b%26companyId=C9==&companyId=C1&ticketType=1',
    asks: '/free-login/auth?code=a%2Bb%26companyId%3DC9%3D%3D&companyId=C1&type=1&loginType=2&ticketType=1&',
    leads: `${app('controlsSwitch=&company_id=C1')}/home`,
    or: `${app('controlsSwitch=&company_id=C1')}/home`,
  },
])('$door with $query', ({ door, query, asks, leads, or }) => {
  const landing = landingOf(door, new URL(`${place}/${door}-auth.html?${query}`))
  expect(landing.exchange).toContain(`/api/v1/security-center${asks}`)
  expect(landing).toMatchObject({ welcome: leads, stranger: or })
})
