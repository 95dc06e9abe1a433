/**
 * Everybody else in the firm, by where they work: nobody signs in as them, but they write, teach, lead and stand in
 * rankings. Each has the id "colleague-" with their place here.
 */
const teams: Record<string, string> = {
  'team-shanghai':
    '吴海峰、欧阳慧敏妮、郑一诺、何俊杰、Daniel Brooks、孙悦、冯志远、苏曼、沈佳怡、顾安然、陶子谦、金晓彤、严子涵、魏来、戚雨薇',
  'dept-sales': '沈一航、沈一鸣、马思齐、余承泽、钱若兰、Priya Nair、施文静、贺天宇、廖晨曦、段宏伟',
  'team-hangzhou':
    '杜若飞、潘丽华、任可心、姚振东、谭雪、范伟杰、卢佩珊、阿依古丽·买买提、崔明月、龚建国、邹婷、尹浩然、毛小雨、常青、黎诗雅',
  'team-hotline':
    '欧阳静怡、高远、唐小满、罗文博、张雨桐、张伟、陆子昂、夏知秋、方晓、蒋天佑、温书禾、程一诺、邱悦、石磊、白露、江映雪、司徒慧敏、韩冬、傅承宇、孟庭、叶舟、汤圆圆、褚明哲',
  'dept-service': '黄佩琪、侯志强、薛宁、雷俊、龙思雨',
  'dept-safety': '秦建业、赵铁军、洪丽萍、葛平、熊伟、向阳、Tomás Rivera、武红梅',
  'dept-people': '刘静、田雨欣、樊丽、丁浩、宁致远、安琪、岳晓峰、祝英杰',
  'region-1-1-1': '王建军、李秀兰、牛志刚、曲悠悠',
  'region-3-2-2': '陈嘉豪、梁咏诗、关伟伦、麦晓琳',
  'region-5-1-3': '杨曦、曾小川、蒲江、文竹、巫晓燕',
}

export type StaffMember = { id: string; fullName: string; organizationId: string; headPortraitPath: string }

export const staff: StaffMember[] = Object.entries(teams)
  .flatMap(([organizationId, names]) => names.split('、').map((fullName) => ({ fullName, organizationId })))
  .map((person, place) => {
    const id = `colleague-${place}`
    return { ...person, id, headPortraitPath: `app/portraits/${id}.svg` }
  })

const grounds = ['#4f7a9d', '#9e5d85', '#328b75', '#ce6f31', '#7666b2', '#d45a4d']

/** The last sign of the name, as people without a photo have it; nothing for a file that belongs to nobody. */
export function drawPortrait(file: string): string | undefined {
  const place = staff.findIndex(({ id }) => file === `${id}.svg`)
  const name = staff[place]?.fullName
  if (!name) return undefined
  const sign = /^[A-Z]/.test(name) ? name.charAt(0) : name.slice(-1)
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 96 96"><path fill="${grounds[place % grounds.length]}" d="M0 0h96v96H0z"/>
<text x="48" y="64" fill="#fff" font-family="sans-serif" font-size="44" text-anchor="middle">${sign}</text></svg>`
}
