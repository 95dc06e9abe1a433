/** Enough for its owner to know it, and for nobody else to use it. */
export function maskedPhone(phone: string): string {
  return `${phone.slice(0, 3)}****${phone.slice(Math.max(7, phone.length - 4))}`
}

export function maskedMail(address: string): string {
  const at = address.lastIndexOf('@')
  return `${address.slice(0, 1)}***${at < 0 ? '' : address.slice(at)}`
}
