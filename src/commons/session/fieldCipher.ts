import { AES, ECB, Pkcs7, Utf8 } from 'crypto-es'

export type FieldCipher = {
  /** Base64 text of the encrypted value. Nothing, 0 and false stay as they are. */
  encrypt: <T>(value: T) => T | string
  /** The text behind a Base64 cipher text; nothing gives the empty text. */
  decrypt: (cipherText: string | null | undefined) => string
}

/** The platform's form of protected fields: AES-128 in ECB mode, PKCS#7, Base64. */
export function createFieldCipher(key: string): FieldCipher {
  const keyBytes = Utf8.parse(key)
  const form = { mode: ECB, padding: Pkcs7 }
  return {
    encrypt: (value) => (value ? AES.encrypt(String(value), keyBytes, form).toString() : value),
    decrypt: (cipherText) => (cipherText ? AES.decrypt(cipherText, keyBytes, form).toString(Utf8) : ''),
  }
}
