import { afterAll, vi } from 'vitest'
import { nextTick } from 'vue'

// The edition, as the hosting page sets it before the app's first script.
Object.assign(window, {
  _domain_: `${location.origin}/app/share`,
  _version_: '2.2.5',
  _nginxVersion_: '10.2.1',
  _isOpenChangeSite_: false,
  _isOpenProxy: false,
  _wechatTitle_: '',
  companyId: 'c0a80001-0000-4000-8000-000000000001',
  companyName: 'Orvane学堂',
  _app_url_temp_root: '',
  fetchLostFiles: () => Promise.resolve(),
})

afterAll(async () => {
  // What the app loads on demand may still be on its way when a file's last test ends.
  await vi.dynamicImportSettled()
  // A message that still stands would fade away when there is no page any more.
  if (!document.querySelector('.van-toast')) return
  const { closeToast } = await import('vant/es/toast')
  closeToast(true)
  await nextTick()
})
