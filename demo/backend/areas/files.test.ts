/*
 * Uploads a file of 3 MiB to the demo backend and fetches it again by the path in the answer,
 * first whole and then by a byte range. Both results are compared with the bytes that were sent.
 */
import { expect, it } from 'vitest'
import type { UploadedFile } from '@/api/files'
import { useDemoBackend } from '../../../tests/demoBackend'

useDemoBackend()

it('an uploaded file comes back, whole and in parts', async () => {
  const bytes = new Uint8Array(3 * 1024 * 1024).map((_, index) => index % 251)
  const form = new FormData()
  form.append('file', new File([bytes], '灭火器 1.mp4', { type: 'video/mp4' }))
  const answer = await fetch('/api/v1/human/file/upload', { method: 'POST', body: form })
  const [file] = (await answer.json()) as UploadedFile[]
  expect(file?.size).toBe(bytes.length)

  const whole = await fetch(`/${file!.path}`)
  expect(Buffer.from(await whole.arrayBuffer()).equals(bytes)).toBe(true)
  expect(whole.headers.get('Content-Security-Policy')).toBe('sandbox allow-scripts')

  // 3145720 is eight bytes short of the length 3145728, so this open range covers offsets 3145720
  // to 3145727.
  const part = await fetch(`/${file!.path}`, { headers: { Range: 'bytes=3145720-' } })
  expect(part.status).toBe(206)
  expect(part.headers.get('Content-Range')).toBe('bytes 3145720-3145727/3145728')
  expect(new Uint8Array(await part.arrayBuffer())).toEqual(bytes.slice(3145720))
})
