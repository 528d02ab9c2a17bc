/*
 * Holds the raw material of the discover page: recommendations, lessons, the comments on them, and
 * the surnames of applicants. It has no logic; the records and sign-ups turn these lists into
 * table rows when they are seeded. Place in a list serves as identity, since ids are counted from
 * it, and the comments point to lessons and to one another by such numbers. The numbers in `finds`
 * must exist among the goods and books, because the lookup there does not expect to fail.
 */
import { people } from '../../sample/people'

/** The discover page's recommendations, by the ids of the shop's goods and of the library's books; with a book's pictures. */
export const finds: (number | { book: number; pictures: string[] })[] = [
  20,
  { book: 4, pictures: ['goods-2', 'photo-read-wide'] },
  1,
  10,
  33,
  { book: 3, pictures: ['goods-39', 'photo-sea-wide', 'photo-sea-wide-old'] },
  22,
  35,
  18,
  { book: 5, pictures: ['goods-17', 'photo-tea-wide'] },
  40,
  13,
  39,
  28,
]

/** Something to learn in the classroom: a video, or pictures with a text. */
export interface Lesson {
  title: string
  /**
   * All the words of a lesson go here: its separate `text` is kept empty.
   */
  introduction: string
  /** A scene of clan life. Its film has the same name. */
  scene?: string
  /**
   * Names without folder or extension, such as goods-open for /images/sample/goods-open.png. The
   * first is also the cover when there is no scene, so a lesson without a scene needs at least
   * one.
   */
  pictures?: string[]
  /** The target of a video: a product, or else the sign-up. */
  productId?: number
  /**
   * Has an effect only without a productId, which takes precedence.
   */
  isSignUp?: boolean
}

/**
 * The place in this list is the lesson's id, from 1: an 8 in `spoken` means the eighth, about
 * couplets. New lessons go at the end; one put in the middle would shift the later ids and leave
 * comments below the wrong lesson. A scene needs a film of the same name, as climb needs
 * climb.webm, because `filmOf` counts on finding it.
 */
export const lessons: Lesson[] = [
  {
    title: '清明上山，先祭谁？',
    scene: 'climb',
    introduction:
      '先祭始祖，再祭本房，最后才到自家的祖父祖母。路远的人家，前一天晚上就把供品分好篮子，一房一篮，上山不乱。',
    isSignUp: true,
  },
  {
    title: '世系图怎么画，三步就会',
    pictures: ['goods-open', 'goods-7', 'goods-16', 'photo-read-square'],
    introduction:
      '第一步，把最早知道名字的那位写在最上面。第二步，儿子从右往左排，长子在右。第三步，用红线把父子连起来。先画五代，不够了另起一页，页头再写一遍最末那一代的名字。',
  },
  {
    title: '祠堂上香的三个规矩',
    scene: 'altar',
    introduction: '香点三支，用手扇灭，不用嘴吹。长辈在前，晚辈在后，站定了再拜。',
    productId: 20,
  },
  {
    title: '爷爷教你看懂族谱',
    scene: 'read',
    introduction:
      '族谱从右往左翻，一栏是一代人。名字旁边的小字写着生在哪年、葬在哪里、娶了谁家的女儿。找自己，先找爷爷的名字，顺着红线往下走一格是爸爸，再走一格就是你。',
    isSignUp: true,
  },
  {
    title: '家里的老照片，这样留住',
    pictures: ['photo-group-square-old', 'photo-sea-square-old', 'goods-10', 'goods-9'],
    introduction:
      '先别急着擦。用软毛刷轻轻掸去灰，平放在窗边没有直射光的地方拍下来。趁老人还在，请他们认一认照片里的人，名字从左到右写在背面，用铅笔，不用圆珠笔。',
  },
  {
    title: '润饼皮怎么烙才不破',
    scene: 'wrap',
    introduction: '面要摔够一百下。锅烧温，抓一把面在锅底轻轻一抹，数到五就揭。',
  },
  {
    title: '字辈是什么，断了怎么续',
    pictures: ['goods-written', 'goods-37', 'photo-couplets-square'],
    introduction:
      '字辈是祖先给后代排好的名字用字，一代一字，听名字就知道辈分。用完了，由族中几位长辈一起续写，一般续十六到二十个字，写进新修的族谱里，各房都认，才算数。',
  },
  {
    title: '宗祠的春联，为什么这样写',
    scene: 'couplets',
    introduction:
      '上联讲祖先从哪里来，下联讲子孙往哪里去。写完先别急着贴，晾在竹竿上，等墨干透了，颜色才正。',
    productId: 18,
  },
  {
    title: '供品怎么摆才不失礼',
    pictures: ['goods-40', 'goods-incense', 'goods-30', 'photo-altar-square'],
    introduction:
      '靠近牌位的是酒和茶，中间是饭菜，最外面是水果。水果取单数，堆成塔形。各地规矩不同，先问家里最年长的人，他小时候怎么摆，就怎么摆。',
  },
  {
    title: '元宵提灯，给添丁的人家道喜',
    scene: 'lanterns',
    introduction: '去年家里添了孩子的，正月十五到祠堂挂一盏灯。“灯”和“丁”，在闽南话里是一个音。',
    productId: 28,
  },
  {
    title: '端午划龙舟，鼓手坐哪里？',
    scene: 'boat',
    introduction: '鼓手坐船头，面朝大家。鼓点快一分，桨就快一分，全船的人只听他一个。',
  },
  {
    title: '一本族谱要修多久',
    pictures: ['goods-shelf', 'goods-6', 'goods-5', 'photo-group-square'],
    introduction:
      '小一点的家族，从收资料到印出来大约半年；上千人的，要一年到两年。最费时间的不是排版，是一家一家去问。所以越早开始，能问到的人越多。',
  },
  {
    title: '布袋戏里的老故事',
    scene: 'puppets',
    introduction: '一双手，十根手指，演得出文官武将。开台前先敬祖师，再敬台下坐着的老人。',
    isSignUp: true,
  },
  {
    title: '下南洋的家书，怎么读',
    pictures: ['goods-39', 'goods-38', 'photo-sea-square', 'photo-sea-wide-old'],
    introduction:
      '侨批是信，也是汇款单。先看左上角的银数，再看称呼：写“母亲大人”的，多半是长子。信里提到的地名，常常就是祖屋所在的村子，寻根可以从那里开始。',
  },
  {
    title: '堂号从哪里来',
    pictures: ['goods-13', 'goods-14', 'photo-group-wide'],
    introduction:
      '堂号多半记着祖先住过的郡，比如陈姓的颍川、林姓的西河、黄姓的江夏；也有的记着一段家风。看见老屋门楣上的字，就知道这家人从哪里来。',
  },
  {
    title: '孩子的族谱第一课',
    pictures: ['photo-read-square', 'photo-kite-square', 'photo-tea-square'],
    introduction:
      '从“我”开始，往上写爸爸妈妈，再写爷爷奶奶、外公外婆。让孩子自己打电话去问：您的爸爸叫什么名字？问到第四代，他就会想知道第五代了。',
  },
  {
    title: '扫墓培土，有什么讲究',
    pictures: ['photo-sweep-square', 'photo-climb-square', 'photo-climb-wide'],
    introduction:
      '先除草，再添三锹新土，最后把黄纸压在坟头，告诉别人这家有后人。带下山的不要回头数，垃圾一定要带走。',
  },
]

/**
 * The keys of the sample people, so a misspelt name fails type checking instead of breaking the
 * lookup of its id.
 */
type Person = keyof typeof people

/** Comments in the classroom: the lesson's number, who, what, when, and below which comment. */
export const spoken: [lesson: number, who: Person, content: string, createTime: string, parentId?: number][] =
  [
    [1, 'chenWenyuan', '我们家也是先祭始祖，一百多人排着队上去。', '2026-04-02 20:11:08'],
    [1, 'linGuohua', '分篮子这个办法好，明年照做。', '2026-04-03 08:26:41'],
    [1, 'huangMeiling', '请问路远回不去的怎么办？', '2026-04-03 12:40:19'],
    [1, 'chenXiaolan', '可以在家里朝着老家的方向摆一杯茶，心到就好。', '2026-04-03 13:02:55', 3],
    [1, 'huangMeiling', '谢谢，今年就这样做。', '2026-04-03 13:10:30', 3],
    [4, 'chenJianguo', '爷爷讲得真清楚，我五十岁了才会看。', '2026-03-18 21:33:12'],
    [4, 'wuLihua', '孩子看完自己去翻了家里那本。', '2026-03-19 19:05:47'],
    [3, 'huangChaoyang', '我们那边是点六支，各地不一样。', '2026-03-22 10:17:26'],
    [8, 'linXiuying', '墨干了再贴，学到了。', '2026-02-10 16:48:03'],
    [10, 'chenXiaofeng', '去年挂了九盏，祠堂亮得很。', '2026-03-04 09:12:38'],
  ]

/** The surnames of people who signed up lately, the earliest first. */
export const applicants = [...'陈林黄郑吴张李王蔡许杨谢郭洪邱曾廖赖徐周苏叶庄吕']
