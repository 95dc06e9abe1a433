import { createFieldCipher } from './fieldCipher'

export const { encrypt, decrypt } = createFieldCipher(import.meta.env.VITE_FIELD_KEY)

/** A protected record, as rule values carry it. No value counts as an empty record. */
export function decryptJson<T extends object>(cipherText: string | null | undefined): Partial<T> {
  return cipherText ? (JSON.parse(decrypt(cipherText)) as T) : {}
}
