import { ref, type Ref } from 'vue'
import { root } from '@/commons/root'
import { voiceAsBusiness, type VoiceMessage } from '@/store/search/voice'

/** "holding": the learner holds the button and may still take back what was said. */
export type ListeningState = 'stopped' | 'listening' | 'holding'

const patienceMilliseconds = 6000
const finalText = '0'

export type Listening = {
  state: Ref<ListeningState>
  /** What the phone has understood so far. */
  words: Ref<string>
  /** The last turn has brought no words. */
  hasFailed: Ref<boolean>
  /** After so many milliseconds: what the app says itself, or a screen that still opens, isn't for the phone's ear. */
  listen: (delayMilliseconds?: number) => void
  /** The learner is done: what was understood counts. */
  finish: () => void
  /** Ends the turn, and nothing comes of it. */
  stop: () => void
  /** The button is held down ... */
  hold: () => void
  /** ... and let go. */
  letGo: () => void
}

/**
 * The phone's ear, one turn at a time. The state tells the truth: it listens only while a turn runs. `heard` gets the
 * words that a turn ends with.
 */
export function useListening(heard: (words: string) => void): Listening {
  const state = ref<ListeningState>('stopped')
  const words = ref('')
  const hasFailed = ref(false)
  /** Phones may still tell of a turn that is over. */
  let turn = 0
  let start: ReturnType<typeof setTimeout> | undefined
  let giveUp: ReturnType<typeof setTimeout> | undefined

  function listen(delayMilliseconds = 0): void {
    stop()
    words.value = ''
    hasFailed.value = false
    if (!root.isConnectNetwork) return
    state.value = 'listening'
    const own = turn
    const resolve = (message: VoiceMessage): void => {
      if (own === turn) take(message)
    }
    const ask = (): void => voiceAsBusiness({ params: 'startAsr', resolve })
    if (delayMilliseconds) start = setTimeout(ask, delayMilliseconds)
    else ask()
    giveUp = setTimeout(finish, patienceMilliseconds)
  }

  function take({ data }: VoiceMessage): void {
    clearTimeout(giveUp)
    words.value = data?.content ?? ''
    if (data?.code === finalText) finish()
  }

  function stop(): void {
    turn += 1
    clearTimeout(start)
    clearTimeout(giveUp)
    if (state.value !== 'stopped') voiceAsBusiness({ params: 'stopAsr' })
    state.value = 'stopped'
  }

  function finish(): void {
    stop()
    hasFailed.value = !words.value
    if (words.value) heard(words.value)
  }

  function hold(): void {
    if (state.value === 'listening') state.value = 'holding'
  }

  function letGo(): void {
    if (state.value === 'holding') state.value = 'listening'
  }

  return { state, words, hasFailed, listen, finish, stop, hold, letGo }
}
