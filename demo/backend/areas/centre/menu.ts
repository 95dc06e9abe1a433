import type { MenuEntry, MenuGroup, MenuRule } from '@/api/centre/profile'
import { bannerPath } from '../../banners.ts'

/** Chinese, English, where it leads; the role that it is for. */
type Entry = [id: string, zh: string, en: string, url: string, key?: string]

/** The menu as the demo firm has put it together. */
export const firmMenu: MenuRule = { cn: menuIn(1), en: menuIn(2) }

function menuIn(language: 1 | 2): MenuGroup[] {
  const say = (...words: [string, string]): string => words[language - 1]!
  const group = (id: string, name: string, entries: Entry[], key?: string): MenuGroup => ({
    id,
    name,
    key,
    isShow: true,
    childs: entries.map((entry, sort): MenuEntry => {
      const [id, , , url, key] = entry
      return { id, name: entry[language], url, key, sort, isShow: true }
    }),
  })

  const advert = (id: string, banner: string, name: string, url: string): MenuEntry => ({
    id,
    name,
    url,
    img: bannerPath(banner, language === 2),
    status: 1,
  })

  const groups: MenuGroup[] = [
    group('0', say('我的任务', 'My tasks'), []),
    group('1', say('我的学习', 'My learning'), [
      ['1-0', '我的课程', 'Courses', '/profile/mycourse'],
      ['1-1', '我的专题', 'Learning paths', '/profile/mysubject'],
      ['1-5', '我的班级', 'Classes', '/profile/myclass'],
      ['1-4', '我的直播', 'Live broadcasts', '/profile/mygensee'],
      ['1-3', '岗位学习', 'My position', '/profile/jobs/job'],
      ['1-2', '我的知识', 'Knowledge', '/profile/myknowledge'],
      ['1-8', '我的Pellow', 'Pellow', '/profile/mypellow'],
      ['10', '学习时长', 'Study time', '/profile/learnTime'],
      ['2-5', '外部活动', 'External activities', '/profile/externalaCtivity'],
    ]),
    group(
      '6',
      say('我的职责', 'My duties'),
      [
        ['6-0', '我是讲师', 'Lecturer', '/profile/lecturer', 'woshijiangshi'],
        ['6-1', '我是专家', 'Expert', '/profile/expert', 'woshizhuanjia'],
        ['6-2', '我的下属', 'My team', '/profile/mySubordinate', 'wodexiashu'],
        ['6-3', '我的审批', 'Approvals', '/profile/myApproval', 'wodeshenpi'],
        ['6-4', '班务管理', 'My classes', '/profile/train', 'banwuguanli'],
      ],
      'profileMyRole',
    ),
    group('2', say('考试调研', 'Exams and surveys'), [
      ['2-0', '我的考试', 'Exams', '/profile/myexam'],
      ['2-1', '我的调研', 'Surveys', '/profile/myresearch'],
      ['2-2', '模拟考试', 'Practice exams', '/exam/practice/index'],
      ['2-3', '答题大作战', 'Quiz game', '/game'],
      ['2-6', '我的证书', 'Certificates', '/profile/mycert'],
    ]),
    group('3', say('互动参与', 'Taking part'), [
      ['3-0', '我的Murmel', 'Murmel', '/profile/myAsk'],
      ['3-1', '我的竞赛', 'Matches', '/profile/mymatch'],
      ['3-3', '我的收藏', 'Saved', '/profile/myCollection'],
      ['3-2', '我的打赏', 'Tips', '/profile/reward'],
    ]),
    group('4', say('其他', 'More'), [
      ['4-0', '商城订单', 'Orders', '/my-integral-mall-order'],
      ['4-1', '抽奖记录', 'Draw records', '/profile/lottery-record'],
      ['4-2', '数据看板', 'Data boards', '/datePicker'],
    ]),
    {
      id: '5',
      name: '',
      isShow: true,
      childs: [
        advert('5-0', 'graph', say('知识图谱', 'Knowledge graph'), '/knowledge-map'),
        advert('5-1', 'bill', say('学习账单', 'Study bill'), '/profile/mystudybill'),
      ],
    },
  ]
  return groups.map((group, sort) => ({ ...group, sort }))
}
