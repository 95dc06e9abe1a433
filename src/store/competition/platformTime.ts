import { getServiceTime } from '@/api/homework'
import { askOnce } from '@/commons/session/askOnce'
import { setPlatformClock } from '../class/platformClock'

/** What begins and ends in a competition follows the platform's clock: phones are set wrong. */
export async function askPlatformTime(): Promise<void> {
  // Without an answer, the phone's own clock is good enough.
  await askOnce('platform time', async () => setPlatformClock(await getServiceTime())).catch(console.warn)
}
