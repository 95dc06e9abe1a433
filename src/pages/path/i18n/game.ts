import { defineTexts } from '@/commons/texts'

/** Learning paths in the style of a game. */
export const gameStrings = defineTexts({
  zh: {
    levelCount: '总关数',
    passedCount: '已闯关数',
    electives: '选修',
    states: { passed: '已通过', current: '当前关卡', locked: '未解锁' },
    done: '已完成',
    close: '好的，我知道啦',
    passTitle: '恭喜通关',
    passText: '全部关卡都走完了，随时可以回来温习',
    passClose: '太棒了',
  },
  en: {
    levelCount: 'Levels',
    passedCount: 'Passed',
    electives: 'Electives',
    states: { passed: 'Passed', current: 'You are here', locked: 'Locked' },
    done: 'Done',
    close: 'OK, got it',
    passTitle: 'You made it!',
    passText: 'All levels are passed. Come back to any of them whenever you like.',
    passClose: 'Great',
  },
})
