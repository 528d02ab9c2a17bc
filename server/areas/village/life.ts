import {
  Audience,
  BlockType,
  ContentStatus,
  ContentType,
  PostType,
  PublishType,
  SyncType,
} from '@/types/content'
import { accounts } from '../../base/accounts'
import { seedOnce } from '../../base/records'
import { stamp } from '../../base/time'
import { members } from '../../family/records'
import { sampleMember } from '../../sample/members'
import { people } from '../../sample/people'
import { villages } from '../../sample/villages'
import { contents } from '../content/records'
import { corrections, looks, type CorrectionRow } from './records'

/** Life in the sample villages: who lives there, what was written about them, and what waits for their managers. */

const at = (days: number, hour = 10) => {
  const date = new Date()
  date.setDate(date.getDate() - days)
  date.setHours(hour, 20, 0, 0)
  return stamp(date)
}

seedOnce('villages: where the sample users live', db => {
  const homes: [keyof typeof people, number][] = [
    ['chenWenyuan', villages.gutang],
    ['chenJianguo', villages.gutang],
    ['linXiuying', villages.gutang],
    ['wuLihua', villages.gutang],
    ['linGuohua', villages.shanglin],
    ['huangChaoyang', villages.xitou],
    ['huangMeiling', villages.xitou],
  ]
  for (const [key, villageId] of homes) {
    const account = db(accounts).get(people[key].id)
    if (account) account.villageId ??= villageId
  }
  for (const villageId of [350524010001, villages.shanglin, villages.xitou, villages.gutang])
    db(looks).add({ userId: people.chenXiaolan.id, villageId })
})

seedOnce('villages: what their best-known people do', db => {
  const jobs = {
    陈晓岚: '图书馆馆员',
    陈志诚: '小学教师',
    陈文渊: '修谱师',
    陈建国: '老人协会会长',
    陈志明: '中学教师',
    陈国源: '糖厂工人',
    陈建章: '码头账房',
  }
  for (const [name, job] of Object.entries(jobs)) {
    const member = db(members).get(sampleMember(db, name))
    if (member) member.job ??= job
  }
})

const picture = (name: string) => ({
  path: `/images/sample/photo-${name}.png`,
  cover: '',
  width: 600,
  height: 600,
})

seedOnce('villages: articles about them', db => {
  const written: [
    village: number,
    by: keyof typeof people,
    days: number,
    photo: string,
    title: string,
    ...body: string[],
  ][] = [
    [
      villages.gutang,
      'chenJianguo',
      5,
      'tea-square',
      '村口老榕的三百二十岁',
      '林业站来挂牌，问可有文字记载。我把族谱翻到文远公那一页：“手植古榕二株，至今犹茂。”站长抄下来，说这是他见过最老的“出生证明”。',
      '另一株在学校后面，一九六九年台风劈去半边，第二年春天又发了新枝。小时候我们在树洞里躲雨，如今我的孙子也知道那个洞。',
    ],
    [
      villages.gutang,
      'chenZhiming',
      41,
      'puppets-square',
      '老戏台今晚还有戏',
      '戏台是光绪年间建的，台口一副对联：“看戏何如听戏好，做人还比唱人难。”唱词听不懂的孩子，就看灯下那双手。',
      '戏班从平和请来，一演三天。第一晚给祖先看，第二晚给老人看，第三晚大家一起看。',
    ],
    [
      villages.shanglin,
      'linGuohua',
      18,
      'sea-square',
      '盐埕上的四十年',
      '涨潮纳水，晴天晒卤，傍晚收盐。祖父说，晒盐的人一辈子看天，却从不抱怨天。',
    ],
    [
      villages.xitou,
      'huangMeiling',
      9,
      'lanterns-square',
      '土楼里的十一户灯火',
      '除夕夜，十一户人家的灯同时点亮，一圈红光落在天井的水面上。守仁公说的“和气一团”，大概就是这个样子。',
    ],
  ]
  for (const [villageId, by, days, photo, content, ...body] of written)
    db(contents).add({
      contentType: ContentType.article,
      publishType: PublishType.village,
      projectId: null,
      lastName: '',
      villageId,
      content,
      postType: PostType.pictures,
      media: [picture(photo)],
      donation: null,
      location: '',
      tagId: '',
      status: ContentStatus.published,
      contentViewType: Audience.everyone,
      contentSyncType: SyncType.nowhere,
      isFeatured: false,
      isTop: false,
      shareCount: 0,
      body: body.map(text => ({ type: BlockType.text, style: null, content: text, media: null })),
      userId: people[by].id,
      createTime: at(days),
    })
})

seedOnce('villages: corrections of them', db => {
  const proposed: [by: keyof typeof people, days: number, fields: Partial<CorrectionRow>][] = [
    ['chenJianguo', 1, { areaSize: '3.8平方公里', remark: '去年土地确权重新丈量过，村委会公示栏有数。' }],
    [
      'linXiuying',
      3,
      {
        celebrity: '陈启明、陈志远、陈志诚、陈建安',
        description:
          '康熙四十五年，陈文远自泉州南安迁居于此，手植古榕二株。今有二百四十一户，多种香蕉，近年又种百香果。',
        remark: '户数按今年村里的册子改，老人家也请添上。',
      },
    ],
    ['wuLihua', 26, { status: 1, otherName: '陈厝社', remark: '老辈人都叫陈厝社，请补上别名。' }],
    ['liSiyuan', 33, { status: -1, location: '圆山北麓', remark: '地图上看着像在圆山那边。' }],
  ]
  for (const [by, days, fields] of proposed)
    db(corrections).add({
      villageId: villages.gutang,
      userId: people[by].id,
      createTime: at(days),
      images: [],
      status: 0,
      ...fields,
    })
})
