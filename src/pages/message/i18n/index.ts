/*
 * Holds the wording of the message centre in Chinese and English, with the same keys in both.
 * Besides plain labels it has small functions for texts that enclose a value. `deedOf` and
 * `partOf` in `mentions.ts` pick from `liked`, `replied`, `answered` and `parts`, so renaming one
 * of these keys affects them too.
 */
import { defineTexts } from '@/commons/texts'

/** Notices, mentions and the centre that leads to them. */
export const messageStrings = defineTexts({
  zh: {
    title: '消息',
    notices: '通知',
    mentions: '@我的',
    todos: '待办',
    // Takes a string as well as a number, so a shortened count works too: "99+" gives "99+条待处理".
    waiting: (count: string | number) => `${count}条待处理`,

    select: '编辑',
    cancel: '取消',
    selectAll: '全选',
    selectNone: '全不选',
    markRead: '标为已读',
    remove: '删除',
    markedRead: '设置成功',
    removed: '删除成功',
    unread: '未读',

    lookDetails: '查看详情',
    detailsTitle: '消息详情',
    openTarget: '进入详情',
    detailsFailed: '获取新闻详情失败',

    // What others have done: "周敏 回复了您", then "the title 的 讨论"
    liked: '赞了您',
    replied: '回复了您',
    answered: '讨论了你',
    // With `parts.discussion` this gives "的讨论", ready to follow a title directly.
    ofTheir: (part: string) => `的${part}`,
    parts: { reply: '回复', discussion: '讨论', content: '内容', share: '分享' },
  },
  en: {
    title: 'Messages',
    notices: 'Notices',
    mentions: '@me',
    todos: 'To do',
    waiting: (count) => `${count} waiting`,

    select: 'Edit',
    cancel: 'Cancel',
    selectAll: 'Select all',
    selectNone: 'Deselect',
    markRead: 'Mark as read',
    remove: 'Delete',
    markedRead: 'Marked as read',
    removed: 'Deleted',
    unread: 'Unread',

    lookDetails: 'View details',
    detailsTitle: 'Details',
    openTarget: 'Open',
    detailsFailed: 'This message could not be opened',

    liked: 'liked what you wrote',
    replied: 'replied to you',
    answered: 'answered you',
    // The leading space belongs to the text, as the part follows a title: " · discussion".
    ofTheir: (part) => ` · ${part}`,
    parts: { reply: 'reply', discussion: 'discussion', content: 'post', share: 'share' },
  },
})
