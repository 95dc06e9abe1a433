import { counted, defineTexts } from '@/commons/texts'

/** A topic is followed, or no longer. */
export const followTexts = defineTexts({
  zh: {
    follow: '关注',
    followed: '已关注',
    followers: (count: string) => `${count}人关注`,
    done: '关注成功',
    unfollowed: '取消关注成功',
    failed: '操作失败',
  },
  en: {
    follow: 'Follow',
    followed: 'Following',
    followers: (count) => counted(count, 'follower'),
    done: 'You follow this topic now.',
    unfollowed: 'You no longer follow this topic.',
    failed: 'That didn’t work. Please try again.',
  },
})
