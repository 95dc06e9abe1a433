import { request } from '@/commons/request'
import { uploadPaths, type UploadedFile } from './files'

const paths = { register: 'api/v1/human/face/addOrUpdate-face' }

/** Takes in the photo of a face, as Base64 text, and gives its path on the platform. */
export async function uploadFace(body: string): Promise<string> {
  const photo = { contentType: 'image/png', fileName: `face-${Date.now()}.png`, body }
  const [file] = await request.post<UploadedFile[]>(uploadPaths.uploadPhoto, photo)
  return facePathOf(file)
}

export function facePathOf(file: Partial<UploadedFile> | undefined): string {
  const path = file?.thumbnailPath || file?.path
  if (!path) throw new Error('The photo was taken in without a path.')
  return path
}

/** Later checks compare with this face. False: the platform finds none in the photo. */
export async function addUpdateFace(imageStr: string): Promise<boolean> {
  return (await request.put<{ error_code: number }>(paths.register, { imageStr })).error_code === 0
}
