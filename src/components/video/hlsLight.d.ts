/** The stream library without subtitles and copy protection has no types of its own. */
declare module 'hls.js/light' {
  export { default } from 'hls.js'
}
