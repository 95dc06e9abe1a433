import { watch, type HTMLAttributes } from 'vue'
import 'media-chrome/media-controller'
import 'media-chrome/media-loading-indicator'
import 'media-chrome/media-mute-button'
import 'media-chrome/media-play-button'
import 'media-chrome/media-preview-time-display'
import 'media-chrome/media-time-display'
import 'media-chrome/media-time-range'
import { ZhCn } from 'media-chrome/lang/zh-CN'
import { addTranslation, setLanguage } from 'media-chrome/utils/i18n'
import { language } from '@/commons/texts'

/* The elements that players take their controls from. They come with the first player, and speak as the app does. */

addTranslation('zh', { ...ZhCn, seek: '播放进度' })
watch(language, setLanguage, { immediate: true })

type Element<Own = object> = new () => { $props: HTMLAttributes & Own }
type Switch = '' | boolean

declare module 'vue' {
  interface HTMLAttributes {
    /** Place in a `media-controller`. */
    slot?: 'media' | 'centered-chrome' | 'top-chrome'
    /** Stays when the controls make way. */
    noautohide?: Switch
  }

  interface GlobalComponents {
    'media-controller': Element<{
      audio?: Switch
      /** Seconds. */
      autohide?: string
      hotkeys?: string
      novolumepref?: Switch
      nomutedpref?: Switch
    }>
    'media-loading-indicator': Element
    'media-mute-button': Element<{ notooltip?: Switch }>
    'media-play-button': Element<{ notooltip?: Switch }>
    'media-preview-time-display': Element
    'media-time-display': Element<{ showduration?: Switch; notoggle?: Switch }>
    'media-time-range': Element<{ onMediaseekrequest?: (request: CustomEvent<number>) => void }>
  }
}
