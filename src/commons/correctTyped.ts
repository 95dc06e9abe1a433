/** Puts the text right that somebody types. A new text alone would throw the cursor to its end. */
export function correctTyped(field: HTMLInputElement | HTMLTextAreaElement, text: string): void {
  if (field.value === text) return
  // What goes has been typed just now, and stands before the cursor.
  const place = (field.selectionEnd ?? 0) - (field.value.length - text.length)
  field.value = text
  field.setSelectionRange(place, place)
}
