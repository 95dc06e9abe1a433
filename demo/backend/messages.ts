import { randomInt } from 'node:crypto'

/** What a real platform would send by SMS or e-mail. */
export type Message = { to: string; text: string; code: string }

export type Messages = {
  /** Sends a code, usually of five digits, to a phone number or an e-mail address. */
  sendCode: (to: string, purpose: string, digits?: number) => void
  /** An e-mail that asks to open a link. */
  sendLink: (to: string, purpose: string, address: string) => void
  /** True for a code that this receiver got and has not used yet. */
  redeem: (to: string, code: string) => boolean
  sentTo: (to: string) => Message[]
}

export function createMessages(say: (text: string) => void): Messages {
  const sent: Message[] = []
  const unused = new Set<Message>()
  function send(message: Message): void {
    sent.push(message)
    say(`To ${message.to}: ${message.text}`)
  }
  return {
    sendLink: (to, purpose, address) => send({ to, code: '', text: `${purpose}: ${address}` }),
    sendCode: (to, purpose, digits = 5) => {
      const code = String(randomInt(10 ** (digits - 1), 10 ** digits))
      const message = { to, code, text: `${purpose}: ${code}` }
      unused.add(message)
      send(message)
    },
    redeem: (to, code) => {
      const message = [...unused].find((candidate) => candidate.to === to && candidate.code === code)
      return !!message && unused.delete(message)
    },
    sentTo: (to) => sent.filter((message) => message.to === to),
  }
}
