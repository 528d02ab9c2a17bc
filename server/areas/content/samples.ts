/*
 * Builds the rows that the tables of contents, replies, likes and pledges start with. Hand-written
 * samples give the facts, greetings adds two items for each of some further families, and
 * sampleContent turns both into rows in one pass. Ids come from positions, because records.ts
 * calls sampleContent anew for each table and takes one of its four lists: an id in one list must
 * fit the others whenever they are built. Dates are worked out from the present day, so times and
 * pinning can differ between calls.
 */
import {
  Audience,
  BlockType,
  ContentStatus,
  ContentType,
  PledgeStatus,
  PostType,
  PublishType,
  SyncType,
  type ArticleBlock,
  type DonationCampaign,
  type MediaItem,
} from '@/types/content'
import { DAY, MINUTE } from '@/utils/time'
import { stamp } from '../../base/time'
import { sampleFamilies } from '../../sample/families'
import { people } from '../../sample/people'
import { pictureOf, sizeOf } from '../../sample/pictures'
import { villages } from '../../sample/villages'
import { addYears, yearsSince } from '../../sample/years'
import type { ContentLike, ContentRow, PledgeRow, ReplyRow } from './types'

/** The writers, by their accounts. */
const LAN = people.chenXiaolan.id
const YUAN = people.chenWenyuan.id
const GUO = people.chenJianguo.id
const MING = people.chenZhiming.id
const YING = people.linXiuying.id
const FENG = people.chenXiaofeng.id
const XUAN = people.chenZixuan.id
const HUA = people.wuLihua.id
const LIN = people.linGuohua.id
const YANG = people.huangChaoyang.id
const LING = people.huangMeiling.id
const SI = people.liSiyuan.id

/**
 * Whole paths may stand beside short names such as goods-13 in a sample's pictures. Both take the
 * same way through picture.
 */
const LETTER = '/images/app2/xungen/keepsake-letter.png'
const PORTRAIT = '/images/app2/xungen/keepsake-photo.png'
const HALL = '/images/app2/clan/hall-at-dusk.png'
const VILLAGE = '/images/village/gutang.png'

/**
 * One item as it is written by hand. The fields on, by, at and text are enough for a post;
 * sampleContent fills in the rest.
 */
interface Sample {
  /** Month, day and time of its last return, so that the feast days are always near their season. */
  on: string
  /**
   * The writer's account id. In a campaign it also stands in for a donor whose name belongs to no
   * account.
   */
  by: number
  /** A family's id, a surname, or a village. */
  at: number | string | { village: number }
  /**
   * Left out, the item is a post.
   */
  kind?: ContentType
  /**
   * Stored as content in either case. Where there is a body, this is its title.
   */
  text: string
  /** The paragraphs of anything but a post. */
  body?: string[]
  /**
   * An item with a body gets these twice: in its media, and as the first block of the body.
   */
  pictures?: string[]
  place?: string
  featured?: boolean
  /** For how many days it stays pinned. */
  pinnedFor?: number
  /**
   * Account ids, one row each. Nobody should be listed twice: toggleLike takes back one row at a
   * time, so a second one would keep the item liked.
   */
  likes?: number[]
  /** The replies. The third value is the index of the one that is answered, from 0. */
  replies?: [by: number, text: string, answers?: number][]
  /**
   * Just the two limits, which replace the zeros in campaign; everything else about the campaign
   * comes from there.
   */
  donation?: Pick<DonationCampaign, 'minRankingAmount' | 'minAmount'>
  /** Donor, promised amount, confirmed amount. */
  pledges?: [name: string, amount: number, confirmed: number, message?: string][]
}

/**
 * An item's id is its position here plus one. Putting one in between, or taking one out, renumbers
 * all that follow, greetings included, and can shift the ids of replies, likes and pledges too.
 * Position says nothing about age: 10-16 stands after 02-19.
 */
const samples: Sample[] = [
  {
    on: '12-21 19:32',
    by: YING,
    at: 1,
    text: '冬至搓汤圆，四代人围着一个竹匾。\n一鸣非要搓一个拳头大的，说要留给太爷爷。',
    pictures: ['photo-dumplings-square', 'photo-feast-square', 'photo-altar-square'],
    likes: [LAN, GUO, FENG, XUAN, HUA],
    replies: [
      [GUO, '我那颗大的，可得给我留好了。'],
      [YING, '在锅里呢，早点回来。', 0],
      [HUA, '红白两色，还是老规矩好看。'],
    ],
  },
  {
    on: '12-18 09:00',
    by: LAN,
    at: 1,
    kind: ContentType.notice,
    pinnedFor: 30,
    text: '冬至祭祖安排',
    body: [
      '冬至当日上午九时，请各房代表到颍川堂集合，九时三十分开始祭祖。',
      '供品由三房轮值准备，各家可自带一样拿手菜，中午在祠堂一起用餐。',
      '外地回来的宗亲请提前在评论里说一声，方便安排座位和住宿。',
    ],
    pictures: ['photo-altar-wide'],
    likes: [YUAN, GUO, MING],
    replies: [
      [FENG, '我们一家四口从厦门回来，当天到。'],
      [LAN, '好，给你们留靠窗那桌。', 0],
    ],
  },
  {
    on: '12-13 17:20',
    by: FENG,
    at: 1,
    text: '今天几个年轻人去祠堂大扫除，梁上的灰扫下来两簸箕。匾额擦干净以后才发现，落款是“道光丙申”，比我们一直以为的早了三十年。',
    pictures: [HALL, 'photo-group-square', 'photo-altar-square', 'goods-13'],
    place: '漳州市芗城区·颍川堂',
    likes: [LAN, YUAN, MING, XUAN],
    replies: [
      [MING, '道光丙申是一八三六年。旧谱写的是同治重修，看来匾是更早那次留下的。'],
      [YUAN, '请拍一张正面的清晰照片，我补到谱里去。'],
      [FENG, '晚上传给您。', 1],
    ],
  },
  {
    on: '11-26 12:08',
    by: XUAN,
    at: 1,
    text: '我当爸爸了！小朋友今天满月，六斤八两的小姑娘。\n按字辈是“一”字辈，想请长辈们帮忙取个名字。',
    pictures: ['photo-eggs-wide'],
    likes: [LAN, YUAN, GUO, MING, YING, FENG, HUA, LIN, LING],
    replies: [
      [GUO, '恭喜恭喜！叫一宁怎么样，安安宁宁。'],
      [YING, '一禾也好听，秋天生的，禾苗成穗。'],
      [XUAN, '一禾！孩子妈妈也喜欢这个。', 1],
      [MING, '女孩子一样入谱，记得把生辰发给晓岚。'],
      [LAN, '已经给小一禾留好位置了，就在子轩名下。'],
      [XUAN, '谢谢姑姑！', 4],
    ],
  },
  {
    on: '11-09 20:15',
    by: LAN,
    at: 1,
    text: '整理到第七世，有一位“昌”字辈的叔公只记了名字，没有生卒，也没有后人。\n有哪一房听老人提起过他吗？哪怕一句话也好。',
    likes: [YUAN, MING],
    replies: [
      [MING, '小时候听我祖母说，七世有一位去了噶罗巴，走的时候才十七岁。会不会是他？'],
      [LAN, '很有可能！侨批里正好有一封从那边寄来的。', 0],
    ],
  },
  {
    on: '10-29 16:40',
    by: GUO,
    at: 1,
    text: '重阳节，祠堂给七十岁以上的老人各送一份寿面。今年名单上有四十一位，最年长的建安叔公耳不聋眼不花，还跟我下了一盘棋。',
    pictures: ['photo-feast-square', 'photo-tea-square'],
    place: '漳州市芗城区·颍川堂',
    likes: [LAN, YING, FENG],
    replies: [
      [XUAN, '谁赢了？'],
      [GUO, '我让着他。', 0],
    ],
  },
  {
    on: '10-08 21:03',
    by: XUAN,
    at: 1,
    text: '请教各位长辈：我们的字辈是“文启世承宗德昌永志建国晓子一”，“一”字后面还有吗？以后的孩子该怎么取？',
    likes: [FENG],
    replies: [
      [MING, '老谱只定了十四个字，到“一”字就用完了。该续字辈了。'],
      [YUAN, '正好这次修谱一起议。我先抛砖引玉：“家和兴邦远”。'],
      [GUO, '和字好。大家都想想，过年的时候在祠堂定下来。'],
    ],
  },
  {
    on: '09-26 22:10',
    by: HUA,
    at: 1,
    text: '中秋博饼，状元又被婆婆抱走了，连续第三年。',
    pictures: ['photo-dice-square', 'photo-lanterns-square'],
    likes: [LAN, FENG, YING],
    replies: [[YING, '手气这个东西，也是祖传的。']],
  },
  {
    on: '08-25 10:30',
    by: GUO,
    at: 1,
    text: '三房的孙女考上了师范大学。照老规矩，今天到祠堂敬了香，名字写上了红榜。她说，以后想回来教书。',
    pictures: ['photo-altar-wide'],
    likes: [LAN, YUAN, MING, YING, FENG, XUAN, HUA],
    replies: [[MING, '我教了三十八年书，后继有人了。']],
  },
  {
    on: '08-12 15:48',
    by: LAN,
    at: 1,
    text: '老屋翻修，工人在五斗橱的夹层里发现一个饼干盒，里面是二十七封侨批。\n最早的一封写着：“寄去大洋拾元，母亲留用肆元，余者为弟纳学费。儿在外平安，勿念。”\n我在院子里坐了一下午，一封一封地读。写信的人，是我从没见过面的曾祖父。',
    pictures: [LETTER, 'goods-39', PORTRAIT, 'goods-38', 'photo-sea-square-old'],
    place: '漳州市龙海区石码镇',
    likes: [YUAN, GUO, MING, YING, FENG, XUAN, HUA, LIN, YANG, LING, SI],
    replies: [
      [MING, '“勿念”两个字，看得我眼眶热了。'],
      [YUAN, '千万别用胶带补，找档案馆的人做脱酸。我有认识的师傅。'],
      [LAN, '太好了，周一就联系您。', 1],
      [FENG, '能不能扫描一份放到族谱里？孩子们应该看看。'],
      [LAN, '正在扫，扫完放到文章里。', 3],
    ],
  },
  {
    on: '07-19 18:26',
    by: MING,
    at: 1,
    text: '一张一九五八年的老照片，第二排左起第三位，谁认得？背面只写了“与诸弟合影于家庙”。',
    pictures: ['photo-group-wide-old'],
    likes: [LAN, GUO],
    replies: [
      [GUO, '像我大伯，他年轻时在码头记账。'],
      [MING, '眉毛是像。你家还有他的照片吗？', 0],
    ],
  },
  {
    on: '05-12 11:11',
    by: FENG,
    at: 1,
    text: '跟奶奶学做五香卷，她说配方就是“差不多”：肉差不多，荸荠差不多，火候也差不多。',
    pictures: ['photo-wrap-portrait'],
    likes: [LAN, YING, HUA, LING],
    replies: [[YING, '糖要比你放的再少一点点，差不多就对了。']],
  },
  {
    on: '04-05 18:20',
    by: YUAN,
    at: 1,
    text: '清明，一百零六人回乡扫墓，最小的才三个月。\n山路去年修过了，老人也能走到始祖墓前。今年新认回龙岩一支，二十三人，分开已经一百四十年，口音变了，祭祖的规矩却一模一样。\n下山时下起小雨，没有人跑，大家慢慢走，说着各家的事。',
    pictures: [
      'photo-climb-square',
      'photo-sweep-square',
      'photo-group-square',
      VILLAGE,
      'photo-feast-square',
      'photo-altar-square',
      'photo-tea-square',
      'photo-kite-square',
      'photo-read-square',
    ],
    place: '漳州市芗城区·天宝山',
    likes: [LAN, GUO, MING, YING, FENG, XUAN, HUA, LIN],
    replies: [
      [LAN, '龙岩来的阿婆拉着我的手，说“可算到家了”。'],
      [GUO, '明年把路边的扶手也装上吧，我出一份。'],
      [XUAN, '算我一份。', 1],
    ],
  },
  {
    on: '02-19 20:00',
    by: HUA,
    at: 1,
    text: '过年回来的车堵了六个小时，进门一碗热腾腾的卤面，什么都值了。',
    pictures: ['photo-lion-square', 'photo-feast-square'],
    likes: [LAN, FENG, YING],
  },
  {
    on: '10-16 09:30',
    by: LAN,
    at: 1,
    kind: ContentType.collection,
    text: '颍川陈氏续谱开始登记啦！点开这里，填写您一家的姓名、生辰和照片，三分钟就好。每一户都不能少。',
    pictures: ['photo-read-wide'],
    likes: [YUAN, GUO],
  },
  {
    on: '08-30 20:30',
    by: LAN,
    at: 1,
    kind: ContentType.article,
    featured: true,
    text: '二十七封侨批：曾祖父的南洋三十年',
    body: [
      '民国十一年春天，曾祖父从厦门上船时，口袋里有一双新布鞋和半包家乡的土。那年他二十岁。',
      '他先在槟城的米店当伙计，每月寄回六元。信总是同一个开头：“母亲大人膝下，敬禀者。”也总是同一个结尾：“儿在外平安，勿念。”',
      '读到第十九封，笔迹忽然变了。那是店里的同乡代写的，因为他伤了右手。可是代写的信里，仍旧说的是平安。',
      '最后一封没有寄钱。他写道：“船票已购，中秋前可到家。”信到的那天，他也到了。祖母说，他站在门口，把信和布鞋一起递给了太祖母。布鞋还是新的。',
    ],
    pictures: ['photo-sea-wide-old'],
    likes: [YUAN, GUO, MING, YING, FENG, HUA],
    replies: [
      [YING, '最后一句，我读了好几遍。'],
      [XUAN, '原来我们家的人都爱说“没事，别担心”，是从太公那里来的。'],
    ],
  },
  {
    on: '06-14 14:05',
    by: MING,
    at: 1,
    kind: ContentType.article,
    text: '修谱手记：怎样核对一个名字',
    body: [
      '旧谱里同一个人，常常有名、字、号三种写法；到了户口本上，又多出一个同音的错字。',
      '我的办法是三对照：对墓碑，对契约，对老人的话。三样里有两样相合，就可以落笔；只有一样，先用铅笔记着。',
      '宁可空着，不可编造。空着的地方，后人还会去找；编造了，就再也没有人找了。',
    ],
    pictures: ['goods-7'],
    likes: [LAN, YUAN],
    replies: [[LAN, '“空着的地方，后人还会去找”，这句要写进凡例里。']],
  },
  {
    on: '09-05 08:40',
    by: YUAN,
    at: 1,
    kind: ContentType.notice,
    text: '族谱校对稿公示',
    body: [
      '第一至第十世的校对稿已经完成，请各房在一个月内核对本房的姓名、生卒与配偶。',
      '发现错漏，请在树谱里点开那一位，选择“纠正”，附上依据。',
    ],
    likes: [LAN, MING],
    replies: [[GUO, '二房已核对，改了三处。']],
  },
  {
    on: '11-15 10:00',
    by: LAN,
    at: 1,
    kind: ContentType.donation,
    // Until its end.
    pinnedFor: 366,
    text: '重修颍川堂后殿',
    body: [
      '后殿的两根金柱受了白蚁，瓦面也有多处渗漏。请古建师傅看过，预计需要二十八万元。',
      '每一笔捐款都会公布，工程结束后把账目贴在祠堂，也放在这里。',
    ],
    pictures: ['photo-repair-wide'],
    donation: { minAmount: 50, minRankingAmount: 1000 },
    pledges: [
      ['陈建国', 20000, 20000, '为祖宗遮风挡雨'],
      ['陈志明', 8000, 8000, '一点心意'],
      ['陈晓峰', 6000, 6000],
      ['林秀英', 2000, 2000, '替孩子们捐的'],
      ['陈子轩', 1888, 1888, '女儿满月留念'],
      ['陈永福', 50000, 50000, '槟城宗亲敬上'],
      ['吴丽华', 600, 600],
      ['陈文渊', 5000, 0, '下周转账'],
      ['陈国栋', 3000, 0],
    ],
    likes: [YUAN, GUO, MING],
    replies: [[FENG, '师傅说开春动工最好，那时候雨水少。']],
  },
  {
    on: '07-02 09:15',
    by: YUAN,
    at: 1,
    kind: ContentType.donation,
    text: '颍川助学金',
    body: ['资助本族考上高中和大学、家里一时有困难的孩子。名单不公开，用途由五位长辈共同审核。'],
    donation: { minAmount: 10, minRankingAmount: 500 },
    pledges: [
      ['陈志明', 3000, 3000, '读书是最好的家产'],
      ['陈晓岚', 2000, 2000],
      ['黄美玲', 500, 500],
    ],
    likes: [LAN, XUAN],
  },

  {
    on: '10-03 16:22',
    by: LIN,
    at: 2,
    text: '龙海老厝的门楼修好了，“西河衍派”四个字重新描了金。盐埕的老照片也找到几张，有兴趣的宗亲来喝茶。',
    pictures: ['village-coast-3', 'photo-sea-square-old', 'photo-tea-square'],
    place: '漳州市龙海区',
    likes: [LAN, YING],
    replies: [[LAN, '周末我去，带外婆一起。']],
  },
  {
    on: '09-12 08:00',
    by: YUAN,
    at: 2,
    kind: ContentType.notice,
    text: '秋祭时间调整',
    body: ['因台风影响，秋祭顺延一周。已经出发的宗亲请联系国华安排住处。'],
    likes: [LIN],
  },
  {
    on: '11-02 13:37',
    by: YANG,
    at: 3,
    text: '土楼里现在还住着十一户。傍晚谁家炒菜，整座楼都知道吃什么。',
    pictures: ['village-tulou-river-4', 'photo-wrap-square', 'photo-tea-square'],
    place: '漳州市南靖县',
    likes: [LAN, LING, SI],
    replies: [
      [LING, '我猜今晚是笋干焖肉。'],
      [YANG, '被你闻到了。', 0],
    ],
  },
  {
    on: '05-28 19:50',
    by: LING,
    at: 3,
    kind: ContentType.article,
    text: '外婆的土楼童年',
    body: [
      '外婆说，土楼的天是圆的。她七岁以前，以为全世界的天都是圆的。',
      '楼里四十多个孩子，吃饭时端着碗满楼跑，走一圈回来，碗里什么菜都有了。',
    ],
    pictures: ['village-tulou-5'],
    likes: [YANG, LAN],
  },
  {
    on: '03-15 10:10',
    by: YUAN,
    at: 4,
    kind: ContentType.article,
    text: '怎样看这部范例谱',
    body: ['从树谱点开任意一位，可以看到他的父母、配偶和子女；切换到行传，就是传统族谱的写法。'],
    pictures: ['goods-open'],
  },

  {
    on: '12-02 21:18',
    by: FENG,
    at: '陈',
    featured: true,
    text: '各地的陈氏宗亲，你们家乡祭祖时念祝文吗？我们漳州用闽南话念，年轻人已经听不太懂了，想录下来配上字幕。',
    pictures: ['photo-altar-square', 'photo-group-square'],
    likes: [LAN, YUAN, MING, SI],
    replies: [
      [MING, '我还能背一半，来录吧。'],
      [FENG, '明天就带着机器上门！', 0],
    ],
  },
  {
    on: '10-21 12:00',
    by: LAN,
    at: '陈',
    featured: true,
    text: '有没有字辈里带“启世承宗”的宗亲？祖上可能和漳州颍川堂同出一支，欢迎来对谱。',
    likes: [YUAN, FENG],
    replies: [[YUAN, '泉州南安有一支是“启世承先”，差一个字，值得对一对。']],
  },
  {
    on: '08-03 09:44',
    by: GUO,
    at: '陈',
    text: '去河南淮阳太昊陵走了一趟，在陈胡公墓前碰到五个省的宗亲，互相不认识，一报字辈就聊开了。',
    place: '河南省周口市淮阳区',
    likes: [LAN, MING],
  },
  {
    on: '11-20 19:30',
    by: YUAN,
    at: '陈',
    kind: ContentType.article,
    featured: true,
    text: '颍川陈氏：一个堂号走过的路',
    body: [
      '堂号是一个家族的籍贯。无论迁到哪里，门楣上写着“颍川”，就还记得自己从哪里来。',
      '从中原到江南，从江南入闽，再从月港下南洋。路越走越远，门上的两个字没有变。',
    ],
    pictures: [HALL],
    likes: [LAN, GUO, MING, FENG],
    replies: [[SI, '我们李家门上写的是“陇西”，道理一样。']],
  },
  {
    on: '06-30 22:00',
    by: LAN,
    at: '陈',
    kind: ContentType.article,
    featured: true,
    text: '给孩子讲族谱，从一张照片开始',
    body: [
      '别从始祖讲起。先拿一张爷爷小时候的照片，让孩子猜猜这是谁。',
      '猜中以后，他自己就会问：那爷爷的爷爷呢？',
    ],
    pictures: [PORTRAIT],
    likes: [HUA, XUAN],
  },
  {
    on: '11-11 15:15',
    by: LIN,
    at: '林',
    featured: true,
    text: '寻找一部民国版《西河林氏族谱》的下册，上册在我家，愿意互相扫描补全。',
    pictures: ['/library/scan/201/1'],
    likes: [YING, LAN],
    replies: [[YING, '我娘家在莆田，帮你问问。']],
  },
  {
    on: '05-09 08:30',
    by: YING,
    at: '林',
    kind: ContentType.article,
    featured: true,
    text: '妈祖姓林，我们也姓林',
    body: ['小时候出海前，外公总要带我们去上香。他说：自家的姑婆，去打声招呼，是礼数。'],
    pictures: ['photo-sea-wide'],
    likes: [LIN],
  },
  {
    on: '09-18 18:05',
    by: YANG,
    at: '黄',
    featured: true,
    text: '“骏马登程往异方，任从胜地立纲常”，这首认祖诗，你们那一支是怎么背的？下一句有几个版本？',
    likes: [LING],
    replies: [[LING, '我们背的是“年深外境犹吾境，日久他乡即故乡”。']],
  },
  {
    on: '04-22 10:20',
    by: LING,
    at: '黄',
    kind: ContentType.article,
    featured: true,
    text: '一首诗，怎样带散落的人回家',
    body: ['黄家的子孙走得再远，也会背这首诗。两个陌生人，一个背上句，一个接下句，就是一家人了。'],
    pictures: ['photo-climb-wide'],
    likes: [YANG],
  },
  {
    on: '10-12 20:48',
    by: SI,
    at: '李',
    featured: true,
    text: '我家只有一本手抄的小册子，写到曾祖父就断了。第一次修谱，该从哪里开始？',
    pictures: ['/library/scan/401/30'],
    likes: [LAN, MING],
    replies: [
      [MING, '先把还在的老人都问一遍，录下来。册子不会走，人会。'],
      [SI, '明天就去外公家。', 0],
    ],
  },
  {
    on: '07-07 07:07',
    by: SI,
    at: '李',
    kind: ContentType.article,
    featured: true,
    text: '录下外公说话的那个下午',
    body: ['我准备了二十个问题，只问出三个。剩下的时间，都是他在讲，我在听。'],
    pictures: ['photo-tea-wide'],
    likes: [LAN],
  },

  {
    on: '11-30 17:55',
    by: GUO,
    at: { village: villages.gutang },
    text: '村口的老榕树挂了保护牌，树龄三百多年。林业站的人问有没有文字记载，我把族谱翻出来给他看：“手植古榕二株。”另一株，还在学校后面。',
    pictures: [VILLAGE, 'photo-kite-square'],
    likes: [LAN, FENG],
    replies: [[FENG, '小时候在学校后面那株上摔下来过。']],
  },
  {
    on: '09-02 16:16',
    by: HUA,
    at: { village: villages.gutang },
    text: '村里的老戏台周六晚上演木偶戏，自带板凳。',
    pictures: ['photo-puppets-wide'],
    likes: [YING],
  },
  {
    on: '10-25 11:40',
    by: LIN,
    at: { village: villages.shanglin },
    text: '晒谷场又晒满了，从山上看下来像一块金色的布。',
    pictures: ['photo-harvest-wide'],
    likes: [YANG],
  },
  {
    on: '08-18 06:30',
    by: YANG,
    at: { village: villages.xitou },
    text: '溪水退了，石桥没事。修桥的碑上说，这是它经过的第九次大水。',
    pictures: ['village-tulou-river-4'],
    likes: [LING, LAN],
  },
]

/** The other families say a first word too, in their own circle and in their surname's. */
const greetings = (): Sample[] =>
  sampleFamilies()
    .families.slice(4, 12)
    .flatMap(({ id, name, firstName, ancestor, hall, city }, i) => {
      // The slice leaves at most eight families, so i runs from 0 to 7 and the day from 11 to 18.
      // It thus has two digits, as the date in lastReturn needs, and differs from family to
      // family. The four pictures come round again with the fifth family.
      const day = String(i + 11)
      return [
        {
          on: `06-${day} 10:00`,
          by: YUAN,
          at: id,
          text: `《${name}》今天开修。始祖${ancestor}公以下各房，请先把自家三代填好，再一起往上对。`,
          pictures: [`photo-${['read', 'feast', 'altar', 'couplets'][i % 4]}-wide`],
          likes: [LAN],
        },
        {
          on: `05-${day} 20:30`,
          by: YUAN,
          at: firstName,
          featured: true,
          text: `${city}${hall}${firstName}氏，始祖${ancestor}公。哪里的宗亲也用这个堂号？来认识一下。`,
          likes: [SI],
        },
      ] satisfies Sample[]
    })

/**
 * Turns month, day and time into the moment when they last came round. The fixed year only
 * completes the date, and yearsSince tells how far to move it: in January 2028, an item of 12-21
 * stands in December 2027.
 */
function lastReturn(on: string) {
  const first = `2026-${on}`
  // With a T in place of the space this is the ISO form that Date is bound to understand, and
  // without a zone it is read as local time.
  return new Date(addYears(first, yearsSince(first)).replace(' ', 'T'))
}

/**
 * Path and size are looked up by the same name, so they belong to the same picture.
 */
const picture = (name: string): MediaItem => ({ path: pictureOf(name), cover: '', ...sizeOf(name) })

/**
 * Handed straight to map, as picture is. A second parameter here would silently receive the index.
 */
const paragraph = (content: string): ArticleBlock => ({
  type: BlockType.text,
  style: null,
  content,
  media: null,
})

/**
 * What the campaigns have in common; the sample's own limits are spread over it. It begins on the
 * day it was published and ends with the following year: one begun on 15 November 2027 runs until
 * 2028-12-31. As the begin is a last return, both dates move on with the years.
 */
const campaign = (begin: Date): DonationCampaign => ({
  leader: '陈晓岚',
  leaderPhone: '13800000001',
  bankName: '漳州市芗城支行',
  cardNumber: '6222000000000000018',
  payee: '颍川堂理事会',
  contact: '13900000006',
  province: '福建省',
  city: '漳州市',
  district: '芗城区',
  address: '颍川堂',
  totalAmount: 0,
  minAmount: 0,
  minRankingAmount: 0,
  beginTime: stamp(begin).slice(0, 10),
  endTime: `${begin.getFullYear() + 1}-12-31`,
  status: 1,
})

/**
 * Rows for four tables, tied together by id: contentId in replies and likes, and newsId in
 * pledges, name an item in contents. These ids hold only if all four lists are counted in the same
 * order on each call.
 */
interface SampleContent {
  contents: ContentRow[]
  replies: ReplyRow[]
  likes: ContentLike[]
  pledges: PledgeRow[]
}

/** Everything that families, surnames' circles and villages have published before a new installation begins. */
export function sampleContent(): SampleContent {
  const all: SampleContent = { contents: [], replies: [], likes: [], pledges: [] }
  // Each table is begun when it is first read, maybe on different days: ids must not depend on dates. What comes later
  // goes to the end, where it gets an id that no older record has.
  const published = [...samples, ...greetings()]
  published.forEach((sample, i) => {
    const date = lastReturn(sample.on)
    const id = i + 1
    // The item's writer becomes userId. In the loops for likes and replies an inner userId hides
    // it, while the pledges still fall back on it.
    const {
      at,
      by: userId,
      kind = ContentType.post,
      text,
      body,
      place = '',
      featured,
      pinnedFor = 0,
      donation,
    } = sample
    // Only the object form names a village; a family's number or a surname leaves 0. The choice of
    // publishType below relies on this, so a village whose id is 0 would be taken for a surname's
    // circle.
    const { village = 0 } = typeof at === 'object' ? at : {}
    const media = sample.pictures?.map(picture) ?? []
    // A time so many minutes after the item, but never in the future. If the item came round ten
    // minutes ago, a reply due after 12 minutes is stamped with the present moment instead.
    const later = (minutes: number) =>
      stamp(new Date(Math.min(date.getTime() + minutes * MINUTE, Date.now())))
    // The type of at decides the place: a number is a family, a string a surname, and the other
    // two fields stay empty. Pinning is settled at this moment: the notice of 12-18 with 30 days
    // is on top until 17 January, and 0 days never pins what already lies in the past. The share
    // count is only spread out by id, from 0 to 11: item 1 has 7, item 2 has 2. A body begins with
    // the pictures, if there are some, and one paragraph block follows for each text.
    all.contents.push({
      id,
      userId,
      contentType: kind,
      publishType:
        typeof at === 'number' ? PublishType.family : village ? PublishType.village : PublishType.surname,
      projectId: typeof at === 'number' ? at : null,
      lastName: typeof at === 'string' ? at : '',
      villageId: village,
      content: text,
      postType: PostType.pictures,
      media,
      location: place,
      contentViewType: Audience.everyone,
      contentSyncType: SyncType.nowhere,
      status: ContentStatus.published,
      createTime: stamp(date),
      isFeatured: !!featured,
      isTop: Date.now() - date.getTime() < pinnedFor * DAY,
      shareCount: (id * 7) % 12,
      ...(body && {
        body: [
          ...(media.length ? [{ type: 1, style: null, content: null, media } as const] : []),
          ...body.map(paragraph),
        ],
      }),
      ...(donation && { donation: { ...campaign(date), ...donation } }),
    })

    // A replyId of 0 marks a like of the item itself, which is also what likesOf looks for by
    // default. The list grows with each push, so its length plus one is the next id.
    sample.likes?.forEach(userId =>
      all.likes.push({ id: all.likes.length + 1, userId, contentId: id, replyId: 0 }),
    )

    // Kept apart from all.replies at first, so that a sample's answers can count from 0 within its
    // own item.
    const thread: ReplyRow[] = []
    sample.replies?.forEach(([userId, content, answers], j) => {
      // Compared with undefined because 0 is a valid index, that of the first reply. An answer
      // must stand after the reply it names, or it becomes a top reply itself.
      const answered = answers === undefined ? undefined : thread[answers]
      // Follows the rules of answer in replies.ts: an answer has level 0 and hangs below the top
      // reply, even if it answers another answer, and top replies are numbered from 1. The first
      // sample's three replies get the ids 1, 2 and 3 and the levels 1, 0 and 2, and the second
      // has pParentId 1. They come 12, 49 and 86 minutes after the item.
      thread.push({
        id: all.replies.length + j + 1,
        contentId: id,
        userId,
        content,
        toUserId: answered?.userId ?? 0,
        pParentId: answered?.pParentId || answered?.id || 0,
        level: answered ? 0 : thread.filter(({ level }) => level).length + 1,
        createTime: later(12 + j * 37),
      })
    })
    // Added only when the thread is complete: the ids above count from the length of all.replies
    // plus j, and would skip numbers if it grew meanwhile.
    all.replies.push(...thread)

    // A confirmed amount of 0 leaves the pledge open, so 5000 promised and 0 confirmed is still a
    // promise. Donors are matched to accounts by their exact name. Each pledge comes a day after
    // the one before, plus an offset below 560 minutes: the first after 1440 minutes, the second
    // after 2977. As the offset is shorter than a day, the order of the list is also that of time,
    // until later holds the times back at the present; pledgesOf sorts by it, latest first.
    sample.pledges?.forEach(([name, amount, confirmAmount, message = ''], j) =>
      all.pledges.push({
        id: all.pledges.length + 1,
        // Some were entered by the campaign's author for those without an account.
        userId: Object.values(people).find(person => person.name === name)?.id ?? userId,
        newsId: id,
        name,
        phone: `1390000${1020 + j}`,
        remark: '',
        amount,
        confirmAmount,
        message,
        lastTime: later((j + 1) * 24 * 60 + ((j * 97) % 560)),
        status: confirmAmount ? PledgeStatus.confirmed : PledgeStatus.open,
      }),
    )
  })
  return all
}
