import { afterAll, vi } from 'vitest'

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
})

// What the app loads on demand may still be on its way when a file's last test ends.
afterAll(() => vi.dynamicImportSettled())
