import { defineTexts } from '@/commons/texts'

export const playerTexts = defineTexts({
  zh: {
    play: '播放',
    pause: '暂停',
    progress: '播放进度',
    mute: '静音',
    speed: '倍速',
    speedNotice: '学习时长按实际学习时间统计，不受倍速切换影响',
    speedNoticeRead: '我知道了',
    definition: '清晰度',
    fullScreen: '全屏播放',
    leaveFullScreen: '退出全屏',
    notPlayable: '暂时无法播放，请重试',
    offline: '网络已断开，恢复后将继续播放',
    retry: '重试',
  },
  en: {
    play: 'Play',
    pause: 'Pause',
    progress: 'Progress',
    mute: 'Mute',
    speed: 'Speed',
    speedNotice: 'Study time counts by the clock, whatever the speed.',
    speedNoticeRead: 'Got it',
    definition: 'Quality',
    fullScreen: 'Full screen',
    leaveFullScreen: 'Leave full screen',
    notPlayable: "This can't be played right now. Please try again.",
    offline: 'You are offline. Playback goes on when the network is back.',
    retry: 'Try again',
  },
})
