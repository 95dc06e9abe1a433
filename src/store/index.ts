import { createPinia, type Pinia } from 'pinia'
import { keepStores } from './persistence'

export function createStores(): Pinia {
  const pinia = createPinia()
  keepStores(pinia)
  return pinia
}
