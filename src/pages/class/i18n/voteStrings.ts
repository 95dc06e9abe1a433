/*
 * Holds the wording for both sides of a vote, those who run it and those who take part. The status
 * and types tables are keyed by numeric codes that start at 1, so 0 finds no text. Questions
 * before an action, such as askEnd, have a matching text for afterwards, such as ended; both
 * halves need the same keys.
 */
import { defineTexts } from '@/commons/texts'

/** A class votes: those who start votes, and those who take part. */
export const voteStrings = defineTexts({
  zh: {
    status: { 1: '未发布', 2: '未开始', 3: '进行中', 4: '已结束', 5: '已撤销', 6: '发布中' },
    publisher: '发布人',
    joined: '参与人数',
    endTime: '截止时间',

    types: { 1: '单选', 2: '多选' },
    // The brackets belong to the text, so it can follow a question directly: 3 gives (最多选择3项).
    atMost: (count: number) => `(最多选择${count}项)`,
    people: (count: number) => `(${count}人参与)`,
    votes: (count: number) => `${count}票`,
    ownChoice: '我的选择',

    classClosed: '培训班已结项，暂不支持参与投票！',
    missed: '对不起，由于您未参与该投票活动，所以无法查看投票结果呦！',
    tooMany: '选择数目不能多于最多选项',
    // Shown to the voter as given, so questions count from 1; a list index of 0 has to become 1
    // first.
    unanswered: (number: number) => `第${number}个问题,请选择`,
    submit: '提交',
    askSubmit: '是否确认提交投票',
    submitted: '提交成功',

    start: '发起投票',
    cannotStart: '培训班已结项，不支持创建投票哦！',
    cannotEdit: '培训班已结项，该任务暂不支持查看！',
    notReady: '发布中，请稍后重试',
    end: '结束投票',
    askEnd: '是否确认结束投票',
    ended: '投票已结束',
    remove: '删除',
    askRemove: '是否确认删除投票',
    removed: '投票已删除',
  },
  en: {
    status: {
      1: 'Draft',
      2: 'Not open yet',
      3: 'Open',
      4: 'Over',
      5: 'Withdrawn',
      6: 'Being published',
    },
    publisher: 'Started by',
    joined: 'Voters',
    endTime: 'Ends',

    types: { 1: 'One choice', 2: 'Several choices' },
    atMost: (count: number) => `(${count} at most)`,
    // The number stands behind a colon, which spares a singular form: 1 gives (voters: 1).
    people: (count: number) => `(voters: ${count})`,
    // English needs a singular here: 1 gives '1 vote', while 0 and 2 give '0 votes' and '2 votes'.
    votes: (count: number) => (count === 1 ? '1 vote' : `${count} votes`),
    ownChoice: 'My choice',

    classClosed: 'This class is closed: its votes are, too.',
    missed: "This vote is over. Only those who have voted can see its results, and you haven't.",
    tooMany: "You can't choose more options here.",
    unanswered: (number: number) => `Question ${number} still needs your choice.`,
    submit: 'Vote',
    askSubmit: 'Send your vote? It counts once, and stays as it is.',
    submitted: 'Your vote has been counted',

    start: 'Start a vote',
    cannotStart: 'This class is closed: no more votes can be started.',
    cannotEdit: 'This class is closed: the draft can’t be opened any more.',
    notReady: 'This vote is being published. Please try again later.',
    end: 'End vote',
    askEnd: 'End this vote now?',
    ended: 'The vote has ended',
    remove: 'Delete',
    askRemove: 'Delete this vote?',
    removed: 'The vote has been deleted',
  },
})
