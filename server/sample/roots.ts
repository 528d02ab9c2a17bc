/*
 * Holds the sample posts of people looking for their relatives, and a conversation below the first
 * of them. It is data with a few small helpers for pictures and places: nothing is stored here.
 * Writers are keys of people, and posts carry their age in days instead of a date, so they stay
 * recent whenever they are read. The answers have no times at all; their order in the list is all
 * that tells which came first.
 */
import { people } from './people'

/** Searches on the root-seeking square, the newest first. */

type Who = keyof typeof people

/**
 * One post. The optional fields are left out where the writer doesn't know them, so a reader has
 * to cope with a post that has only a writer, an age, a surname, a place and a text.
 */
interface Sought {
  /**
   * A key of people and not an id, so that a misspelt writer fails the type check.
   */
  who: Who
  /** Days since it was written. */
  ago: number
  /**
   * The surname that is looked for, which is often not the writer's own: 陈建国 asks for 欧阳, his
   * grandmother's family.
   */
  surname: string
  /**
   * From the largest to the smallest, and always three parts. This is where the family is looked
   * for, not where the writer lives.
   */
  place: [province: string, city: string, district: string]
  /**
   * Paragraphs are parted by an empty line, as in the first post; the others have a single
   * paragraph.
   */
  text: string
  /**
   * Characters in one string, either unbroken, as in 文启世承宗德, or in two groups with a space
   * between, as in 国家隆盛 诗礼传芳. Code that takes them one by one must expect the space.
   */
  bei?: string
  /**
   * The relation and the name in one string: 曾祖父陈昌期 is 陈昌期, a great-grandfather. They can't be
   * told apart by a fixed length.
   */
  ancestor?: string
  /**
   * It doesn't follow from the surname: posts about 陈 have 颍川堂 in some places and 义门堂 in another.
   */
  hall?: string
  /**
   * Paths without the leading slash, the images folder and the ending, in the form that person in
   * people.ts takes. pictureOf expects something else: it would put /images/sample/ in front of
   * them once more.
   */
  pictures?: string[]
}

/**
 * Posts further down pick from these by position, 0 for the photo and 2 for the letter, so a new
 * keepsake belongs at the end.
 */
const keepsakes = ['photo', 'map', 'letter'].map(name => `app2/xungen/keepsake-${name}`)
/**
 * The scene "read" gives sample/photo-read-square-old. Scenes are plain strings, so the type check
 * doesn't notice one that has no picture.
 */
const old = (scene: string) => `sample/photo-${scene}-square-old`

/**
 * Fills in province and city: 龙海区 becomes 福建省, 漳州市, 龙海区. The return type is needed, since the
 * array would otherwise count as a string[] of any length and not fit a place. The zhangzhou of
 * names.ts is something different, a Country with hills and towns.
 */
const zhangzhou = (district: string): Sought['place'] => ['福建省', '漳州市', district]

/**
 * The order is kept by hand: ago rises from 1 to 260, and nothing here sorts. rootAnswers speaks
 * of the well, the banyans and 陈昌期 of the first post, so that one has to stay in front. The second
 * tells the same story from the side of the family that stayed, and its names must go on matching
 * the first.
 */
export const soughtRoots: Sought[] = [
  {
    who: 'huangMeiling',
    ago: 1,
    surname: '陈',
    place: zhangzhou('龙海区'),
    pictures: keepsakes,
    text: '曾祖父陈昌期，十七岁从石码坐船去噶罗巴，一辈子没能回来。他留下一张图：厝后有井，门前两棵大榕树。家里还有一封侨批，信封上写着“漳州父寄”。\n\n老人说，祖厝离渡口不远，涨潮时能听见船工喊号子。若有宗亲认得这口井，请留一句话，我想替曾祖父回去点一炷香。',
    bei: '文启世承宗德',
    ancestor: '曾祖父陈昌期',
    hall: '颍川堂',
  },
  {
    who: 'chenXiaolan',
    ago: 2,
    surname: '陈',
    place: zhangzhou('芗城区'),
    text: '找七世叔公陈昌期。听老人说，他十七岁去了噶罗巴，寄回一封侨批，此后再没有音讯。祖厝门前的榕树还在。',
    bei: '文启世承宗德',
    ancestor: '始祖陈文远',
    hall: '颍川堂',
  },
  {
    who: 'linGuohua',
    ago: 4,
    surname: '林',
    place: ['福建省', '莆田市', '涵江区'],
    text: '西河林氏一支，清乾隆年间从莆田迁到漳州。老谱在一九六几年烧掉了，只记得开头几个字辈。想找涵江一带的林氏宗谱对一对世系。',
    bei: '国家隆盛 诗礼传芳',
    ancestor: '迁漳祖林日昇',
    hall: '西河堂',
    pictures: [old('read')],
  },
  {
    who: 'chenJianguo',
    ago: 6,
    surname: '欧阳',
    place: ['江西省', '吉安市', '永丰县'],
    text: '外祖母复姓欧阳，小时候随父亲挑瓷器到福建。她常说家在一座廊桥边，桥头有棵老樟树。请永丰的宗亲帮忙看看。',
    ancestor: '外曾祖父欧阳德茂',
  },
  {
    who: 'huangChaoyang',
    ago: 9,
    surname: '黄',
    place: ['福建省', '泉州市', '南安市'],
    text: '江夏黄氏，始迁祖从南安到龙溪开荒。族里正在续修第五次族谱，缺南安老家前七代的名讳，盼能抄一份世系图。',
    bei: '朝廷尚文学 家国尊礼义',
    hall: '紫云堂',
    pictures: [old('couplets'), old('altar'), old('feast')],
  },
  {
    who: 'liSiyuan',
    ago: 12,
    surname: '李',
    place: ['广东省', '梅州市', '梅县区'],
    text: '爷爷一九四九年从梅县去台湾，临终前只说村口有三口塘，姓李的住上屋。他的小名叫阿火，弟弟叫阿木。',
    ancestor: '祖父李火生',
  },
  {
    who: 'linXiuying',
    ago: 15,
    surname: '林',
    place: zhangzhou('平和县'),
    text: '母亲三岁时被抱养到芗城，今年八十二岁。她记得生父做柚子生意，家门朝着一座土楼。想在她还走得动的时候带她回去看看。',
    pictures: [old('harvest')],
  },
  {
    who: 'wuLihua',
    ago: 19,
    surname: '吴',
    place: ['江苏省', '无锡市', '惠山区'],
    text: '延陵吴氏，祖上在惠山脚下做泥人。抗战时举家西迁，路上与大房失散。大房有两个男孩，名字里都有“善”字。',
    bei: '志存善德',
    hall: '至德堂',
  },
  {
    who: 'chenWenyuan',
    ago: 23,
    surname: '陈',
    place: ['江西省', '九江市', '德安县'],
    text: '我族谱序里说“溯自义门”，但分庄的册子已经不全。想请教德安的宗亲：漳州庄的始迁祖叫什么名字？',
    hall: '义门堂',
    pictures: [old('group')],
  },
  {
    who: 'chenZhiming',
    ago: 28,
    surname: '郑',
    place: ['福建省', '福州市', '长乐区'],
    text: '替岳父发帖：长乐郑氏，祖父讳上达，曾在船政学堂念书，后来随船去了南洋。家中有他穿制服的照片一张。',
    pictures: [keepsakes[0]!],
  },
  {
    who: 'huangMeiling',
    ago: 34,
    surname: '蔡',
    place: ['福建省', '泉州市', '晋江市'],
    text: '外婆姓蔡，晋江人，会唱南音。她的兄弟一个叫蔡金枝，一个叫蔡金叶，都在马尼拉做过布匹生意。',
  },
  {
    who: 'chenXiaofeng',
    ago: 40,
    surname: '杨',
    place: ['陕西省', '渭南市', '华阴市'],
    text: '弘农杨氏后人，明初随军入闽，屯田于漳浦。现存手抄本一册，前三页虫蛀，想找同源宗亲校对。',
    hall: '四知堂',
    bei: '清白传家远 忠厚继世长',
    pictures: [old('read')],
  },
  {
    who: 'linGuohua',
    ago: 47,
    surname: '林',
    place: ['台湾省', '台中市', '雾峰区'],
    text: '海峡那一头的亲人：曾叔祖林石生渡海到彰化开垦，光绪年间还寄回银两修祠堂。请台中一带的林家看看有没有这个名字。',
    hall: '西河堂',
  },
  {
    who: 'liSiyuan',
    ago: 55,
    surname: '谢',
    place: ['浙江省', '绍兴市', '上虞区'],
    text: '奶奶娘家姓谢，上虞东山人，陪嫁的箱子底下写着“宝树”二字。奶奶的父亲是教书先生，字仲安。',
    hall: '宝树堂',
  },
  {
    who: 'chenJianguo',
    ago: 63,
    surname: '陈',
    place: ['福建省', '厦门市', '同安区'],
    text: '同安陈氏，祖父在鼓浪屿码头做工时认了一位同姓兄长，两家来往三十年，搬家后断了联系。兄长名叫陈水源。',
  },
  {
    who: 'wuLihua',
    ago: 72,
    surname: '张',
    place: ['浙江省', '金华市', '浦江县'],
    text: '百忍堂张氏，祖上九代同居。想找浦江县郑宅附近的张姓村子，村里有一座三孔石桥。',
    hall: '百忍堂',
  },
  {
    who: 'huangChaoyang',
    ago: 84,
    surname: '黄',
    place: ['广东省', '江门市', '台山市'],
    text: '太公黄阿福，光绪年间去旧金山修铁路，同去的还有村里六个人。我们找到了他在当地的墓碑，上面刻着台山的村名，可惜只剩半个字。',
    pictures: [keepsakes[2]!],
  },
  {
    who: 'linXiuying',
    ago: 96,
    surname: '苏',
    place: ['福建省', '厦门市', '同安区'],
    text: '芦山堂苏氏，祖父的祖父是种茶人，从安溪走到漳州。族里的老人都不在了，只剩一只刻着“苏”字的茶罐。',
    hall: '芦山堂',
    pictures: [old('tea')],
  },
  {
    who: 'chenZixuan',
    ago: 110,
    surname: '许',
    place: zhangzhou('诏安县'),
    text: '高阳许氏，太祖父是剪瓷雕的师傅，诏安好几座庙顶上都有他的龙。想找他的徒弟或后人。',
    hall: '高阳堂',
  },
  {
    who: 'chenWenyuan',
    ago: 125,
    surname: '王',
    place: ['河南省', '信阳市', '固始县'],
    text: '开闽王氏与我陈氏世代联姻。想请固始的宗亲帮忙查一查，清康熙年间是否有一支回迁中原。',
    hall: '三槐堂',
  },
  {
    who: 'chenZhiming',
    ago: 143,
    surname: '刘',
    place: ['江西省', '赣州市', '瑞金市'],
    text: '外公刘开生，一九三四年离家，再没有回来。外婆等了他一辈子。希望能找到同村的人，哪怕只知道他最后到过哪里。',
    pictures: [keepsakes[0]!],
  },
  {
    who: 'chenXiaofeng',
    ago: 160,
    surname: '叶',
    place: ['广东省', '惠州市', '惠阳区'],
    text: '叶氏一支住在围屋里，大门对联写的是“南阳世泽，东平家声”。搬去香港以后再没回过老家。',
    hall: '南阳堂',
  },
  {
    who: 'huangMeiling',
    ago: 182,
    surname: '曾',
    place: ['福建省', '龙岩市', '永定区'],
    text: '祖母从土楼嫁出来，说楼里住着八十几口人，过年要蒸三天的粄。楼名里有一个“振”字，不知道是哪一座。',
  },
  {
    who: 'liSiyuan',
    ago: 205,
    surname: '李',
    place: ['福建省', '龙岩市', '上杭县'],
    text: '李火德公后裔，祖上从上杭稔田迁到梅县，再到台湾苗栗。正在补世系，缺第十一世到第十四世。',
    hall: '陇西堂',
    bei: '火子孙千万 世代永流芳',
  },
  {
    who: 'chenXiaolan',
    ago: 230,
    surname: '陈',
    place: ['台湾省', '台南市', '安平区'],
    text: '三世祖文渊公的次子渡海到安平，谱上写着“居鹿耳门”。请台南的宗亲看看，有没有“启明”这一支。',
    bei: '文启世承宗德',
    hall: '颍川堂',
  },
  {
    who: 'linGuohua',
    ago: 260,
    surname: '洪',
    place: ['福建省', '厦门市', '翔安区'],
    text: '帮邻居洪阿伯发帖：他五岁时在码头与姐姐走散，姐姐叫洪月娥，右手腕有一颗红痣。',
  },
]

/** Answers to the first of them, the oldest first. An empty text stands for somebody who has spread the post. */
export const rootAnswers: [who: Who, text: string, below?: [who: Who, text: string][]][] = [
  [
    'chenXiaolan',
    '我家祖厝门前就有两棵榕树，厝后那口井还在用。您说的陈昌期，很可能就是我们在找的七世叔公！',
    [
      ['huangMeiling', '看到这句话我哭了。井沿上是不是刻着一个“陈”字？'],
      ['chenXiaolan', '是的，刻着“陈”和“丙午”两个字。我明天去拍照片给您看。'],
      ['chenWenyuan', '谱上写着：昌期，启明公四子，往噶罗巴。下面是空白的，就等您来填了。'],
      ['huangMeiling', '谢谢各位叔伯。我们清明就订机票回来。'],
    ],
  ],
  ['chenWenyuan', ''],
  ['linXiuying', '石码老码头边上还住着几位八九十岁的老人，我帮您去问问。'],
  ['linGuohua', '侨批的信封可以送到漳州侨批馆看看，邮戳能查出是哪一家批局。'],
  ['chenJianguo', ''],
  ['wuLihua', '读得鼻子发酸。一定能找到的。'],
  ['huangChaoyang', '噶罗巴就是今天的雅加达，当地的漳州同乡会有老会员名册。'],
  ['chenZhiming', '三房的谱稿里也有“往噶罗巴”的记载，我今晚翻一翻。'],
  ['liSiyuan', '帮顶。我爷爷也是这样离开家的。'],
  ['chenXiaofeng', ''],
  ['chenZixuan', '图上的渡口画了三根木桩，像是锦江道的旧渡口。'],
  ['linXiuying', '问到了！陈阿婆说她婆婆常念叨一位“昌期叔”，每年除夕都多摆一副碗筷。'],
  ['huangMeiling', '请替我谢谢陈阿婆。那副碗筷，我们回来摆。'],
  ['linGuohua', ''],
  ['chenWenyuan', '宗亲会已经把您这一支记进续修的名单里了。'],
  ['wuLihua', '清明回来的话，住我家，离祖厝走路五分钟。'],
  ['chenJianguo', '老照片里的中山装，像是石码一家照相馆拍的，背后的布景我见过。'],
  ['liSiyuan', ''],
  ['chenZhiming', '找到了：咸丰年间的阄书里提到“厝后井与四房共用”。'],
  ['huangChaoyang', '四房，那就对上了。恭喜！'],
  ['chenXiaofeng', '榕树今年又发了新枝。'],
  ['chenXiaolan', '井边的照片拍好了，您上来就能看到。'],
  ['huangChaoyang', ''],
  ['huangMeiling', '照片收到了。和曾祖父画的一模一样。'],
]
