import { checkConnectNetwork } from '@/commons/phone/deviceState'
import { root } from '@/commons/root'
import { wait } from '@/commons/time/wait'

/** Phones tell late that their network has gone, and look for it when they are taken up: it has to stand for a while. */
export async function untilNetworkStands(): Promise<void> {
  for (let seconds = 0; seconds < 3;) {
    await wait(1000)
    checkConnectNetwork()
    seconds = root.isResume && root.isConnectNetwork ? seconds + 1 : 0
  }
}
