import { defineTexts } from '@/commons/texts'

/** Beside the shared texts of comments in `components/i18n`. */
export const commentTexts = defineTexts({
  zh: {
    banned: '暂不支持发表言论',
    closed: '讨论区暂未开放',
    empty: '还没有人发言，来说第一句吧',
    count: '共 {0} 条讨论',
    teacher: '讲师',
    headTeacher: '班主任',
    wholeText: '全文',
    more: '更多操作',
    praise: '点赞',
    replies: '回复',
    sending: '发送中…',
    noReplies: '还没有回复',
  },
  en: {
    banned: 'Writing is switched off here at the moment.',
    closed: 'The discussion is closed at the moment.',
    empty: 'Nobody has said anything yet. Be the first!',
    count: 'Comments: {0}',
    teacher: 'Lecturer',
    headTeacher: 'Head teacher',
    wholeText: 'Show all',
    more: 'More',
    praise: 'Like',
    replies: 'Replies',
    sending: 'Sending…',
    noReplies: 'No replies yet',
  },
})
