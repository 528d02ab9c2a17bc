/*
 * Fills a new installation with applications and corrections in several stages of review. Both
 * lists name accounts by their key in people and give only the fields that differ, which are laid
 * over a set of usual values. The corrections also look up their member by name, so the sample
 * family has to be there first; once they are stored, the pending ones are passed to
 * tellCorrection.
 */
import { ReviewStatus } from '@/types/common'
import { seedOnce } from '../base/records'
import { daysAgo } from '../base/time'
import { tellCorrection } from '../family/corrections'
import { applications, corrections, type Application, type Correction } from '../family/records'
import { sampleMember } from './members'
import { people } from './people'

/** Earlier applications of the sample family's users, and what became of them. */

seedOnce('applications: earlier ones of the sample family', db => {
  // An entry without a status, such as the last, keeps the 0 of the usual values.
  const asked: [person: keyof typeof people, fields: Partial<Application>][] = [
    ['wuLihua', { status: ReviewStatus.accepted, fatherName: '吴天赐', village: '龙海石码' }],
    ['chenJianguo', { status: ReviewStatus.accepted, fatherName: '陈建平', village: '芗城浦南' }],
    ['zhangWei', { status: ReviewStatus.rejected, fatherName: '张大山', village: '不详' }],
    ['huangChaoyang', { fatherName: '黄水生', village: '南靖梅林' }],
  ]
  // Two days lie between entries: the four are 12, 10, 8 and 6 days old. An eighth would come to
  // -2 and lie ahead.
  asked.forEach(([key, fields], i) => {
    const { id: userId, name, phone } = people[key]
    const usual = { type: 1, projectId: 1, village: '', status: 0 } as const
    // The entry's own fields come last so that they win over the usual ones, such as the empty
    // village.
    db(applications).add({ ...usual, userId, name, phone, createTime: daysAgo(12 - 2 * i), ...fields })
  })
})

seedOnce('corrections: earlier ones of the sample family', db => {
  const proposed: [member: string, person: keyof typeof people, fields: Partial<Correction>][] = [
    [
      '陈国梁',
      'linXiuying',
      { status: ReviewStatus.accepted, feedback: '已按族人提供的毕业证书更正。', school: '漳州师范学校' },
    ],
    [
      '陈启华',
      'chenZixuan',
      { status: ReviewStatus.rejected, feedback: '与旧谱不符，请附上依据。', memberStatus: 1, name: '启花' },
    ],
    [
      '陈世昌',
      'chenXiaofeng',
      { status: ReviewStatus.delayed, memberStatus: 1, grave: '圆山北麓', content: '墓碑拓片稍后补上。' },
    ],
    ['陈晓东', 'wuLihua', { job: '茶厂技术员', introduction: '做了二十年乌龙茶，乡里人都说他鼻子最灵。' }],
  ]
  // Ages are 20, 16, 12 and 8 days. They hang on the place in the list, so a skipped entry doesn't
  // shift the others.
  proposed.forEach(([name, key, fields], i) => {
    const memberId = sampleMember(db, name)
    const usual = { status: 0, content: '' } as const
    // sampleMember gives 0 for somebody who is gone; a correction without its member is left out.
    if (memberId)
      db(corrections).add({
        ...usual,
        memberId,
        userId: people[key].id,
        createTime: daysAgo(20 - 4 * i),
        ...fields,
      })
  })
  // Reads the table again instead of keeping the rows from above, so any other pending correction
  // is told of too.
  const open = db(corrections).where(({ status }) => status === ReviewStatus.pending)
  // Oldest first. The times are text that begins with the year, so comparing them as text puts
  // them in order of time.
  open.sort((a, b) => a.createTime.localeCompare(b.createTime))
  for (const correction of open) tellCorrection(db, correction)
})
