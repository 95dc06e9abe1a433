/*
 * Tests `useSiteSwitch` inside a bare mounted form, with a mocked look-up that each test settles
 * by hand. `type` changes the name and moves the fake clock, `lookups` collects the questions in
 * the order they were asked, and `target` shows which host a request would go to. Before each test
 * the form already knows the site first.example, so a test can see whether that former site is
 * still in use.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { nextTick, ref } from 'vue'
import { requestAddress } from '@/commons/address/platformAddress'
import { useSiteSwitch } from './siteSwitch'

type Answer = { accessAddress?: string; id?: string } | null
type Lookup = { name: string; answer: (site: Answer) => void; fail: () => void }

const lookups: Lookup[] = []
// Vitest lifts this call above the imports. That works because `lookups` is read only when a name
// is looked up, long after the constant has its value.
vi.mock('@/api/account', () => ({
  siteAddressAction: (name: string) =>
    new Promise<Answer>((answer, reject) =>
      lookups.push({ name, answer, fail: () => reject(new Error('no network')) }),
    ),
}))

const companyname = ref('')
const site = (host: string): Answer => ({ accessAddress: `https://${host}.example`, id: host })
/** Where a password would go now. */
const target = (): string => new URL(requestAddress('oauth/x')).host

let form: ReturnType<typeof openForm>

function openForm() {
  return mount({ setup: () => useSiteSwitch(companyname), template: '<form />' })
}

/**
 * The watcher runs on the next tick and only then sets its timer, so the clock may move only after
 * that. The default of 1500 equals the typing pause and starts a look-up; 1000 leaves it waiting.
 */
async function type(name: string, pause = 1500): Promise<void> {
  companyname.value = name
  await nextTick()
  vi.advanceTimersByTime(pause)
}

beforeEach(async () => {
  vi.useFakeTimers()
  window._isOpenChangeSite_ = true
  companyname.value = ''
  // The name is still empty here, so mounting asks nothing. The look-up of 甲公司 is then taken out
  // with `pop`, and the tests count their own from index 0.
  form = openForm()
  await type('甲公司')
  lookups.pop()!.answer(site('first'))
  await flushPromises()
  expect(target()).toBe('first.example')
})
afterEach(() => {
  form.unmount()
  lookups.length = 0
  localStorage.clear()
  window._isOpenChangeSite_ = false
  vi.useRealTimers()
})

it.each([
  { name: 'a name without a site', end: (lookup: Lookup) => lookup.answer({}) },
  { name: 'a lookup that fails', end: (lookup: Lookup) => lookup.fail() },
])("$name sends nothing to the former firm's site", async ({ end }) => {
  await type('乙公司')
  expect(form.vm.isSubmit).toBe(true)
  end(lookups[0]!)
  await flushPromises()
  expect(form.vm.isSubmit).toBe(false)
  expect(target()).toBe(location.host)
})

it('asks once for what is typed in one go, and drops an answer to a half-typed name', async () => {
  await type('乙', 1000)
  await type('乙公')
  await type('乙公司')
  // 乙 stood for only 1000 ms, so the next name cancelled its timer. 乙公 stood for the full 1500 ms
  // and was asked for, although typing went on.
  expect(lookups.map(({ name }) => name)).toEqual(['乙公', '乙公司'])

  lookups[0]!.answer(site('wrong'))
  await flushPromises()
  // The answer to 乙公 is no longer the latest one, so it neither ends the wait nor stores its site.
  expect(form.vm.isSubmit).toBe(true)
  expect(target()).toBe('first.example')

  lookups[1]!.answer(site('second'))
  await flushPromises()
  expect(form.vm.isSubmit).toBe(false)
  expect(target()).toBe('second.example')
})

it('a name that the phone remembers is looked up before anything is sent', () => {
  // The old form goes first, or its watcher would react to the new name as well. The new form sees
  // a first value without a predecessor and so waits 0 ms instead of 1500.
  form.unmount()
  companyname.value = '丙公司'
  form = openForm()
  vi.advanceTimersByTime(0)
  expect(lookups.map(({ name }) => name)).toEqual(['丙公司'])
  expect(form.vm.isSubmit).toBe(true)
})
