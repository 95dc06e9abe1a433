import { createApp, h } from 'vue'
import ExamPassword from './ExamPassword.vue'
import ExamRecords from './ExamRecords.vue'

let isMounted = false

/** What lies over the screens of other subjects. It follows the exam store, and stays for as long as the app runs. */
export function mountPopups(): void {
  if (isMounted) return
  isMounted = true
  const place = document.createElement('div')
  // Inside the app's column, beside its own screens.
  const column = document.querySelector('#app') ?? document.body
  column.append(place)
  createApp(() => [h(ExamPassword), h(ExamRecords)]).mount(place)
}
