import { expect, it } from 'vitest'
import type { Member } from '@/api/settings'
import { setGlobal } from '@/commons/root'
import { readJson, readText, writeJson } from '@/commons/storage'
import { useDemoBackend } from '../../../tests/demoBackend'
import { useStudyStore } from '../course/study'
import { useSysStore } from '../system/sys'
import { useHomeStore } from './home'
import { watermarkText } from '@/commons/look/watermark'

const { backend } = useDemoBackend()

const member = { fullName: '林晓雯', name: 'linxw', organization: { id: '1', name: '华东销售部' } } as Member

it.each([
  { preType: 0, text: '内部资料', shown: '内部资料' },
  { preType: undefined, text: '内部资料', shown: '内部资料' },
  { preType: '1', text: '', shown: '林晓雯' },
  { preType: '2', text: '内部资料', shown: 'linxw-内部资料' },
  { preType: 3, text: '内部资料', shown: '林晓雯-华东销售部-内部资料' },
  { preType: 4, text: undefined, shown: 'linxw-华东销售部' },
])('a watermark of kind $preType with "$text" says $shown', ({ shown, ...part }) => {
  expect(watermarkText(member, part)).toBe(shown)
})

it('the rules reach the areas, and one that fails keeps its earlier value', async () => {
  const home = useHomeStore()
  const { rules } = backend().demo
  const company = backend().demo.company.organization
  const currentUser = { ...member, rootOrganization: company }
  writeJson('localStorage_cache_user_data', { currentUser })
  setGlobal({ currentUser })

  rules.set('PREVENT_SCREENSHOT_CONFIG', {
    influence: '[]',
    appscreen: true,
    examPaper: { open: true, preType: 1, text: '机密' },
  })
  await home.promptlyConfig(['preventConfig', 'courseCompleteRule', 'shareConfig'])
  expect(readJson('COURSE_WATERMAKING')).toMatchObject({ influence: [], examPaper: { text: '林晓雯-机密' } })
  expect(readText('enablePrevent')).toBe('true')
  expect(useStudyStore().autiConfig).toMatchObject({ appEnableAuti: '1' })
  expect(useSysStore().shareConfig).toMatchObject({ switchOpen: 1 })

  rules.set('ANTI_BRUSH_COURSE_MECHANISM', { appEnableAuti: '0' })
  backend().controls.trouble({ path: 'PREVENT_SCREENSHOT_CONFIG', status: 500 })
  await home.promptlyConfig(['preventConfig', 'courseCompleteRule'])
  expect(readText('enablePrevent')).toBe('true')
  expect(useStudyStore().autiConfig).toMatchObject({ appEnableAuti: '0' })
})
