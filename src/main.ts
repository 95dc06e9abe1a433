import './polyfills'

void import('./enter').then(({ setup }) => setup())
