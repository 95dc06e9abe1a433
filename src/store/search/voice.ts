import { currentRoute } from '@/commons/navigation/history'
import { openPath } from '@/commons/navigation/screens'
import { startPlugin } from '@/commons/plugin'

/** What the phone has heard: a text ("asr") or the wake phrase ("wp"). */
export type VoiceMessage = {
  type: 'asr' | 'wp'
  data?: { /** "0": the text is final. */ code?: string; content?: string }
}

/** Starts or stops listening, for a wake phrase or for a search text. */
export function voiceAsBusiness(command: {
  params: 'startWakeup' | 'stopWakeup' | 'startAsr' | 'stopAsr'
  resolve?: (heard: VoiceMessage) => void
}): void {
  startPlugin('voiceAs', {
    params: [command.params],
    done: (answer?: string) => {
      // Phones confirm a command, too.
      if (!answer) return
      const heard = JSON.parse(answer) as VoiceMessage
      if (heard.type === 'asr') command.resolve?.(heard)
      else if (heard.data?.content) void isjudge()
    },
  })
}

/** The wake phrase was heard: to the search that listens. */
async function isjudge(): Promise<void> {
  await openPath('/fullSearch/all?id=2&isAwaken=1', { replace: currentRoute().name === 'fullSearch' })
}
