/*
 * Checks `promptlyConfig` against the demo backend: rules are read, then changed there and read
 * again. What arrives is looked for where each rule ends up: in storage, in the study store or in
 * `shareConfig`.
 */
import { expect, it } from 'vitest'
import type { Member } from '@/api/settings'
import { setGlobal } from '@/commons/root'
import { readJson, readText, writeJson } from '@/commons/storage'
import { useDemoBackend } from '../../tests/demoBackend'
import { useStudyStore } from '@/store/course/study'
import { promptlyConfig, shareConfig } from './rules'

const { backend } = useDemoBackend()

const member = { fullName: '林晓雯', name: 'linxw', organization: { id: '1', name: '华东销售部' } } as Member

it('the rules reach the areas, and one that fails keeps its earlier value', async () => {
  const { rules } = backend().demo
  const company = backend().demo.company.organization
  const currentUser = { ...member, rootOrganization: company }
  // The learner is put both in storage and in the global state before any rule is read, because
  // the watermark's text takes in the name.
  writeJson('localStorage_cache_user_data', { currentUser })
  setGlobal({ currentUser })

  rules.set('PREVENT_SCREENSHOT_CONFIG', {
    influence: '[]',
    appscreen: true,
    examPaper: { open: true, preType: 1, text: '机密' },
  })
  await promptlyConfig(['preventConfig', 'courseCompleteRule', 'shareConfig'])
  // `influence` arrives as JSON text and is kept as a list; the name is set before the firm's own
  // words.
  expect(readJson('COURSE_WATERMAKING')).toMatchObject({ influence: [], examPaper: { text: '林晓雯-机密' } })
  expect(readText('enablePrevent')).toBe('true')
  expect(useStudyStore().autiConfig).toMatchObject({ appEnableAuti: '1' })
  expect(shareConfig.value).toMatchObject({ switchOpen: 1 })

  rules.set('ANTI_BRUSH_COURSE_MECHANISM', { appEnableAuti: '0' })
  // One of the two reads fails. The call must still end well, keep the earlier screenshot rule and
  // take the new course rule.
  backend().controls.trouble({ path: 'PREVENT_SCREENSHOT_CONFIG', status: 500 })
  await promptlyConfig(['preventConfig', 'courseCompleteRule'])
  expect(readText('enablePrevent')).toBe('true')
  expect(useStudyStore().autiConfig).toMatchObject({ appEnableAuti: '0' })
})
