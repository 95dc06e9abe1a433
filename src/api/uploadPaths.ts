/** Where the phone sends what the learner picked or recorded: one list of file records answers each upload. */
export const uploadPaths = {
  file: 'api/v1/human/file/upload',
  uploadPhoto: 'api/v1/human/file/upload-photo',
  uploadVideo: 'api/v1/human/file/upload-video',
}
