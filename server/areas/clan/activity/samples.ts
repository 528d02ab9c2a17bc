import type { MediaKind } from '@/types/activity'
import { cycleName } from '../../../base/calendar'
import type { people } from '../../../sample/people'
import { yearsSince } from '../../../sample/years'

interface Album {
  title: string
  date: string
  introduce: string
  /** The photo's scene and shape, what is written below it, and its kind. */
  pictures: [picture: string, introduce: string, kind?: MediaKind][]
}

/** How many years later all of it took place: the first album is as old as the family's post about the same day. */
export const passed = yearsSince('2026-04-05 18:20')

/** The gatherings of the sample family; an activity's number is its place here. */
export const albums: Album[] = [
  {
    title: `${cycleName(2026 + passed)}清明 天宝山祭祖`,
    date: '2026-04-05',
    introduce:
      '一百零六人回乡扫墓。今年新认回龙岩一支，二十三人，分开已经一百四十年，口音变了，祭祖的规矩却一模一样。下山时下起小雨，没有人跑，大家慢慢走，听叔公讲当年开山的故事。',
    pictures: [
      [
        'climb-portrait',
        '最老的是建安叔公，最小的才三个月，妈妈用红背巾背着她。叔公说走得动就要来，走不动了让孙子背着也要来。',
        2,
      ],
      ['group-square', '家庙前合影，龙岩来的亲人站中间'],
      ['altar-wide', '颍川堂上香，三房轮值'],
      ['sweep-portrait', '文远公墓前压纸，子孙添新土'],
      ['feast-square', '祠堂摆了十二桌'],
      ['tea-wide', '饭后在榕树下歇凉'],
    ],
  },
  {
    title: '元宵提灯 添丁入谱',
    date: '2026-03-03',
    introduce: '去年添丁九人，按老规矩，正月十五在祠堂点灯，名字写进族谱。',
    pictures: [
      ['lanterns-portrait', '孩子们提着灯走过老街'],
      ['read-square', '爷爷教孙女认自己的名字'],
      ['puppets-wide', '请了漳州布袋戏，演到九点'],
    ],
  },
  {
    title: '迎春 写春联',
    date: '2026-02-14',
    introduce: '文渊伯公写了整整一天，每家两副，红纸用掉三刀。',
    pictures: [
      ['couplets-square', '“春”字要倒着贴，还是正着贴？'],
      ['wrap-square', '奶奶包的润饼，皮是自己烙的'],
    ],
  },
  {
    title: '正月初四 舞狮进村',
    date: '2026-02-20',
    introduce: '狮队从祠堂出发，走遍四个房头。',
    pictures: [['lion-portrait', '狮子嘴里藏着谁？']],
  },
  {
    title: '端午龙舟',
    date: '2025-05-31',
    introduce: '古塘对石码，划了三趟，赢了两趟。',
    pictures: [
      ['boat-wide', '鼓声一响，两岸都站起来了'],
      ['sea-square', '比赛散了，老人还坐在码头'],
    ],
  },
  {
    title: '秋收帮工',
    date: '2025-11-08',
    introduce: '城里的年轻人回来割晚稻，腰疼了三天。',
    pictures: [['harvest-wide', '三代人，一亩二分地']],
  },
  {
    title: '重阳敬老宴',
    date: '2025-10-29',
    introduce: '七十岁以上的长辈坐上桌。',
    pictures: [['feast-wide', '']],
  },
  {
    title: '暑假寻根夏令营',
    date: '2025-07-20',
    introduce: '十六个孩子，五天，走完迁徙的最后一程。',
    pictures: [['kite-square', '放纸鸢']],
  },
  {
    title: '祠堂修缮 上梁',
    date: '2025-04-18',
    introduce: '旧梁换新，榫头还是老师傅打的。',
    pictures: [['group-wide', '']],
  },
  {
    title: '冬至祭祖',
    date: '2024-12-21',
    introduce: '冬至大如年，搓汤圆，祭祖先。',
    pictures: [
      ['altar-square', ''],
      ['dumplings-square', '红的白的，搓满一竹匾'],
    ],
  },
  {
    title: '老照片征集',
    date: '2024-10-01',
    introduce: '从各家箱底找出来的旧照。',
    pictures: [
      ['group-square-old', '一九八六年重修家庙'],
      ['sea-wide-old', '下南洋的码头'],
    ],
  },
  { title: '族谱编修启动会', date: '2024-05-02', introduce: '续修从今天开始。', pictures: [] },
]

/** Comments of relatives: the picture (a hundred for each album, then its place), who, what, when, and below which comment. */
export const spoken: [
  mediaId: number,
  who: keyof typeof people,
  content: string,
  createTime: string,
  parentId?: number,
][] = [
  [100, 'chenWenyuan', '建安叔公身体真好，明年还要一起上山。', '2026-04-05 16:20:11'],
  [100, 'linXiuying', '背巾是我婆婆留下来的，用了三代人。', '2026-04-05 16:42:30'],
  [100, 'chenXiaolan', '这条背巾值得写进谱里！', '2026-04-05 16:50:02', 2],
  [100, 'chenZhiming', '三房的人都到齐了。', '2026-04-05 18:11:45'],
  [101, 'chenJianguo', '第二排左三是谁家的孩子？', '2026-04-05 17:03:10'],
  [101, 'wuLihua', '是龙岩来的小堂弟。', '2026-04-05 17:15:27', 5],
]
