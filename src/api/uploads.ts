/** Where the phone sends what the learner picked or recorded: one list of file records answers each upload. */
export const uploadPaths = {
  file: 'api/v1/human/file/upload',
  uploadPhoto: 'api/v1/human/file/upload-photo',
  uploadVideo: 'api/v1/human/file/upload-video',
}

/** A file that the platform has taken in: its address is the platform's root, "/" and the path. */
export type UploadedFile = { id: string; path: string; thumbnailPath: string; size: number; name?: string }
