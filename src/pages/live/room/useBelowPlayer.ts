import { onBeforeUnmount } from 'vue'
import './belowPlayer.css'

/** While a room stands whose picture the phone itself draws, boxes make room for it. */
export function useBelowPlayer(): void {
  const { classList } = document.documentElement
  classList.add('below-player')
  onBeforeUnmount(() => classList.remove('below-player'))
}
