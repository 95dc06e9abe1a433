import { afterEach, beforeEach, expect, it } from 'vitest'
import { applyStoredLanguage } from '@/commons/language'
import { messageBoxStrings } from '@/commons/i18n/messageBox'
import type { PhoneShell } from '@/commons/plugin/shell'
import { language } from '@/commons/texts'
import { useHomeStore } from '../home/home'
import { useDemoBackend } from '../../../tests/demoBackend'
import { keepToOfferedLanguage, switchLanguage } from './switchLanguage'

const { backend } = useDemoBackend()

/** The languages that the phone's own screens were told. */
let toldPhone: unknown[]

beforeEach(() => {
  language.value = 'zh'
  toldPhone = []
  window.phoneShell = {
    objects: { Utils: (_method: string, [chosen]: unknown[]) => toldPhone.push(chosen) },
  } as unknown as PhoneShell
})
afterEach(() => {
  delete window.phoneShell
})

it.each([
  { rule: '' },
  { rule: { switchLanguage: 1, languageGroup: '1,2' } },
  { rule: { languageGroup: '1' } },
])('a firm with the rule $rule lets its learners switch', async ({ rule }) => {
  backend().demo.rules.set('SETTING_LANGUAGE', rule)
  const home = useHomeStore()
  home.HOME_SET_BOTTOM_NAV([{ id: '1', name: '首页', url: '/home', sort: 1, show: 1, img: 'home' }])

  await switchLanguage('en', 'firm')
  expect(messageBoxStrings.confirm).toBe('Confirm')
  expect(document.documentElement.lang).toBe('en')
  expect(localStorage.LanguageSelection).toBe('en')
  expect(toldPhone).toEqual(['en'])
  expect(home.homeBottomNavConfig).toEqual([])
})

it.each([
  { rule: { switchLanguage: 0, languageGroup: '1,2' } },
  { rule: { switchLanguage: '0', languageGroup: '1,2' } },
  { rule: { switchLanguage: 1, languageGroup: '2' } },
])('a firm with the rule $rule keeps its language', async ({ rule }) => {
  backend().demo.rules.set('SETTING_LANGUAGE', rule)

  await expect(switchLanguage('en', 'firm')).rejects.toThrow('未开放语言切换')
  expect(language.value).toBe('zh')
  expect(localStorage.LanguageSelection).toBeUndefined()
  expect(toldPhone).toEqual([])
})

it('when the rule cannot be read nothing changes', async () => {
  backend().controls.trouble({ path: 'rule-config', errorCode: 3 })
  await expect(switchLanguage('en', 'firm')).rejects.toThrow()
  expect(language.value).toBe('zh')
})

it.each([
  { stored: undefined, shown: 'zh', told: [] },
  { stored: 'en', shown: 'en', told: ['en'] },
  { stored: 'damaged', shown: 'zh', told: [] },
])('with $stored stored, the app starts in $shown', ({ stored, shown, told }) => {
  if (stored) localStorage.LanguageSelection = stored
  applyStoredLanguage()
  document.dispatchEvent(new Event('deviceready'))
  expect(language.value).toBe(shown)
  expect(toldPhone).toEqual(told)
})

it.each([
  { languageGroup: '1', shown: 'zh' },
  { languageGroup: '', shown: 'zh' },
  { languageGroup: '1,2', shown: 'en' },
  { languageGroup: undefined, shown: 'en' },
])('offered $languageGroup, a learner with English reads $shown', ({ languageGroup, shown }) => {
  language.value = 'en'
  keepToOfferedLanguage({ languageGroup })
  expect(language.value).toBe(shown)
})
