/*
 * Runs the same Playwright tests against a server that already listens on port 4192.
 */
import config from './playwright.config'
export default { ...config, webServer: undefined, use: { ...config.use, baseURL: 'http://localhost:4192' } }
