import { encrypt } from '@/commons/session/crypto'
import { promised, request } from '@/commons/request'
import { signInRoot, type SignInAnswer } from './account'
import { uploadPaths, type UploadedFile } from './files'

const face = 'api/v1/human/face'

const paths = {
  register: `${face}/addOrUpdate-face`,
  own: `${face}/get-face`,
  remove: `${face}/empty-face`,
  signIn: () => `${signInRoot()}app-login-face`,
  platform: () => `${signInRoot()}validate-company-face`,
}

/** Takes in the photo of a face, as Base64 text, and gives its path on the platform. */
export async function uploadFace(body: string): Promise<string> {
  const photo = { contentType: 'image/png', fileName: `face-${Date.now()}.png`, body }
  const files = await request.post<UploadedFile[]>(uploadPaths.uploadPhoto, photo, { isReading: true })
  return facePathOf(files?.[0])
}

export function facePathOf(file: Partial<UploadedFile> | undefined): string {
  const path = file?.thumbnailPath || file?.path
  if (!path) throw new Error('The photo was taken in without a path.')
  return path
}

/** 0: done. Every other number is the key of a text. */
type FaceAnswer = { error_code: number }

/** Later checks compare with this face, which travels as the phone gave it. */
export async function addUpdateFace(imageStr: string): Promise<number> {
  return (await promised(request.put<FaceAnswer>(paths.register, { imageStr }))).error_code
}

/** Whether the platform knows the learner's face. */
export async function getFace(): Promise<boolean> {
  return (await request.record<FaceAnswer>(paths.own)).error_code === 0
}

/** 223103: there was none. */
export async function deleteFaceid(): Promise<number> {
  return (await request.record<FaceAnswer>(paths.remove, {}, { isReading: false })).error_code
}

/* Signing in by face */

/** The full name of the platform that somebody means; refuses where there is none. */
export async function validateCompany(name: string): Promise<string> {
  return (await request.record<{ name: string }>(paths.platform(), { company_name: encrypt(name) })).name
}

/** Without a `userid`, the face alone tells who it is. */
export type FaceSignIn = {
  company_name: string
  terminal: string
  system: string
  image: string
  userid?: string
}

/** Whose face it was, the settings tell. */
export type FaceSignInAnswer = Omit<SignInAnswer, 'userid'>

export function faceLogin({ image, userid, ...form }: FaceSignIn): Promise<FaceSignInAnswer> {
  return promised(
    request.post(paths.signIn(), {
      company_name: encrypt(form.company_name),
      terminal: encrypt(form.terminal),
      system: encrypt(form.system),
      client_id: encrypt('999'),
      // The picture itself would take the phone too long: its protected length shows whether all of it has come.
      imageStr: `${encrypt(String(image.length))}#${image}`,
      ...(userid && { userid: encrypt(userid) }),
    }),
  )
}
