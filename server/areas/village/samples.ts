import { people } from '../../sample/people'
import { villages } from '../../sample/villages'

/** A village as the gazetteer knows it when it opens. Its place follows from its id. */
export interface SampleVillage {
  id: number
  /** The lineage that lives there, by its id, and the full name of whose descendants they are; all of them without a name. */
  clanId?: number
  head?: string
  otherName?: string
  areaSize?: string
  location?: string
  celebrity?: string
  description?: string
  /** Its landscape is `images/sample/village-<land>-<its place in this list>`, still and moving. */
  land: string
  /** Photos of clan life beside the drawn landscape. */
  photos?: string[]
  /** A film of that landscape, by its name among `sample/films`. */
  film?: string
  hasVr?: boolean
  managers?: number[]
  hot: number
}

export const samples: SampleVillage[] = [
  {
    id: villages.gutang,
    clanId: 1,
    otherName: '陈厝社',
    areaSize: '3.6平方公里',
    location: '天宝山南麓',
    celebrity: '陈启明、陈志远、陈志诚',
    description:
      '康熙四十五年，陈文远自泉州南安迁居于此，手植古榕二株。今有二百三十六户，多种香蕉。村中颍川堂始建于乾隆年间，道光丙申年重修，冬至、清明两祭，四方子孙回乡，祠堂里要摆三十桌。',
    land: 'bananas',
    photos: ['tea', 'group', 'feast'],
    film: 'village-gutang',
    hasVr: true,
    managers: [people.chenXiaolan.id, people.chenWenyuan.id],
    hot: 2864,
  },
  {
    id: 350602005006,
    clanId: 1,
    head: '陈启贤',
    otherName: '书厝',
    areaSize: '1.8平方公里',
    location: '古塘村北三里，石门坳口',
    celebrity: '陈启贤',
    description:
      '颍川陈氏三房所居。启贤公好读书，手抄经史三十余册，村人以能书为荣，过年不买春联，家家自己写。后山种茶，清明前后满村都是炒青的香味。',
    land: 'tea',
    photos: ['couplets', 'read'],
    managers: [people.chenZhiming.id],
    hot: 942,
  },
  {
    id: 350602006003,
    clanId: 1,
    head: '陈启华',
    otherName: '洋仔',
    areaSize: '2.4平方公里',
    location: '九龙江西溪北岸',
    celebrity: '陈启华、陈建章',
    description:
      '颍川陈氏二房所居。启华公善营造，村中大厝三座，梁架都出自他手。地平水足，一年两熟，晒谷场就在祠堂前面。',
    land: 'rice',
    photos: ['harvest', 'puppets'],
    managers: [people.chenWenyuan.id],
    hot: 815,
  },
  {
    id: villages.shanglin,
    clanId: 3,
    otherName: '盐埕林',
    areaSize: '4.2平方公里',
    location: '九龙江口南岸',
    celebrity: '林瑞章',
    description:
      '西河林氏世居于此，晒盐行船，门楼上“西河衍派”四字为乡人所熟知。盐埕如今改作了鱼塘，端午仍在旧码头前赛龙舟。',
    land: 'coast',
    photos: ['sea', 'boat'],
    film: 'village-shanglin',
    managers: [people.linGuohua.id],
    hot: 2210,
  },
  {
    id: villages.xitou,
    clanId: 4,
    otherName: '和气楼',
    areaSize: '5.1平方公里',
    location: '溪谷上游，海拔四百二十米',
    celebrity: '黄守仁',
    description:
      '江夏黄氏守仁公建土楼于溪畔，三年而成，楼中至今住着十一户人家。楼门联曰：“和气一团春常在，同心百代福自来。”',
    land: 'tulou-river',
    photos: ['lanterns', 'wrap'],
    hasVr: true,
    managers: [people.huangChaoyang.id],
    hot: 3017,
  },
  {
    id: 350802010005,
    clanId: 2,
    otherName: '颍川楼',
    areaSize: '2.9平方公里',
    location: '登高山西麓',
    celebrity: '陈永丰',
    description:
      '光绪十二年，永丰公携眷自漳州迁来，初贩烟叶，后置田宅。口音随了本地，祭祖的规矩仍与漳州一样。',
    land: 'tulou',
    photos: ['climb'],
    hot: 688,
  },
  {
    id: 410302002009,
    clanId: 5,
    otherName: '灯笼李',
    areaSize: '0.8平方公里',
    location: '老城东关外',
    celebrity: '李思齐',
    description: '陇西李氏世代制灯，所制红纱灯久用不褪色。正月十五，全村的灯从东关一直挂到河边。',
    land: 'grey-plain',
    photos: ['lanterns'],
    hot: 1326,
  },
  {
    id: 130534001009,
    clanId: 6,
    otherName: '张弓家',
    areaSize: '1.6平方公里',
    location: '卫运河西岸',
    celebrity: '张怀远',
    description: '清河张氏以弹棉为业，秋后弓声不断，邻村的人说，听见弓响就知道天要冷了。',
    land: 'grey-plain',
    hot: 574,
  },
  {
    id: 140110005006,
    clanId: 7,
    otherName: '三槐里',
    location: '悬瓮山东麓',
    celebrity: '王敬之',
    description: '王氏先人手植三槐于庭，今存其一，树荫盖过半个院子。',
    land: 'grey-hills',
    hot: 497,
  },
  {
    id: 320412006007,
    clanId: 8,
    otherName: '梳篦巷',
    areaSize: '1.1平方公里',
    location: '大运河北岸',
    celebrity: '吴季让',
    description: '延陵吴氏善制梳篦，运河上往来客商争购。一把黄杨木梳要过二十八道工。',
    land: 'grey-river',
    hot: 1108,
  },
  {
    id: 350582008004,
    clanId: 9,
    otherName: '石厝蔡',
    areaSize: '2.2平方公里',
    location: '深沪湾北岸',
    celebrity: '蔡振声',
    description: '济阳蔡氏以石为屋，今存者尚有五座。台风年年来，石屋一片瓦也没有少过。',
    land: 'coast',
    photos: ['sea'],
    hot: 1543,
  },
  {
    id: 320312007003,
    clanId: 10,
    location: '故黄河南堤',
    celebrity: '刘大猷',
    description: '黄河改道后，彭城刘氏返乡，率族人重开荒地，今以苹果、小麦为生。',
    land: 'grey-plain',
    hot: 431,
  },
  {
    id: 610582009001,
    clanId: 11,
    otherName: '四知堡',
    areaSize: '1.9平方公里',
    location: '华山北麓',
    celebrity: '杨清白',
    description: '弘农杨氏教书为生，以“天知地知你知我知”训子孙，四字刻在村口石上。',
    land: 'grey-hills',
    hot: 862,
  },
  {
    id: 431124009010,
    clanId: 12,
    otherName: '莲塘',
    areaSize: '2.0平方公里',
    location: '濂溪上游',
    celebrity: '周濂生',
    description: '汝南周氏凿塘种莲，岁以莲子济贫。六月荷花开时，城里人要走二十里路来看。',
    land: 'grey-river',
    hot: 1267,
  },
  {
    id: 330825004005,
    clanId: 13,
    otherName: '纸坊徐',
    areaSize: '3.3平方公里',
    location: '灵山江畔',
    celebrity: '徐怀古',
    description: '东海徐氏造纸为业，所出之纸坚韧耐藏，旧谱多用此纸刷印。',
    land: 'grey-river',
    hot: 739,
  },
  {
    id: 350628008010,
    otherName: '柚园',
    areaSize: '6.7平方公里',
    location: '大芹山下，花山溪边',
    description: '全村种蜜柚一万两千亩。三月花开，隔着两道山都能闻到；中秋前后，收柚子的车排到镇上。',
    land: 'pomelos',
    photos: ['harvest'],
    hot: 1985,
  },
  {
    id: 350524010001,
    otherName: '茶垄',
    areaSize: '4.8平方公里',
    location: '凤山西坡',
    description: '户户制茶，春秋两季灯火通明。客人进门，先喝三杯再说话。',
    land: 'tea',
    photos: ['tea'],
    hot: 1764,
  },
  {
    id: 350629004006,
    otherName: '二宜社',
    areaSize: '5.5平方公里',
    location: '九龙江北溪支流畔',
    description: '双环土楼一座，四层十六单元，墙厚二米五。楼内壁画、彩绘二百余幅，至今鲜明。',
    land: 'tulou',
    hot: 2493,
  },
  {
    id: 350626006004,
    otherName: '澳角',
    areaSize: '1.3平方公里',
    location: '东山岛东南角',
    description: '渔村。开渔那天，全村的船一起出港，妇女在沙滩上敲锣送行。',
    land: 'coast',
    hot: 1612,
  },
  {
    id: 350623007002,
    areaSize: '2.7平方公里',
    location: '梁山南麓',
    land: 'rice',
    hot: 386,
  },
  {
    id: 350525005007,
    otherName: '老醋坊',
    location: '桃溪南岸',
    description: '村中老醋坊一座，三代人守着同一口缸。',
    land: 'pomelos',
    hot: 653,
  },
  {
    id: 350803004003,
    otherName: '承启社',
    areaSize: '7.2平方公里',
    location: '金丰溪上游',
    description: '圆楼、方楼共二十三座，最老的一座已有三百年。全村只有一个姓，一口井。',
    land: 'tulou-river',
    hot: 2731,
  },
]
