import { createFieldCipher } from './fieldCipher'

export const { encrypt, decrypt } = createFieldCipher(import.meta.env.VITE_FIELD_KEY)
