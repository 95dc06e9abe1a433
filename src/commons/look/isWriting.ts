/** The phone's keyboard may be up, and make the window lower: nobody has turned the phone. Framed pages have fields, too. */
export function isWriting(): boolean {
  return !!document.activeElement?.matches('input, textarea, [contenteditable], iframe')
}
