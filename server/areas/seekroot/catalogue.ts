/** The library's books. What users do with them lies in `library`. */

/** How a book was scanned: not at all, whole, or only its first volumes. */
type Scans = 'none' | 'all' | 'half'

type BookFacts = readonly [
  name: string,
  firstName: string,
  ancestor: string,
  hall: string,
  province: string,
  period: string,
  editDate: string,
  volumes: number,
  scans: Scans,
]

/** A book's place gives its id, so later ones go to the end. */
const books: BookFacts[] = [
  ['颍川陈氏族谱', '陈', '陈文远', '颍川堂', '福建省', '清朝', '光绪癸巳重修', 3, 'all'],
  ['西河林氏宗谱', '林', '林慎思', '西河堂', '福建省', '清朝', '同治甲子续修', 10, 'all'],
  ['江夏黄氏族谱', '黄', '黄守恭', '江夏堂', '福建省', '民国', '民国丙子重修', 4, 'half'],
  ['陇西李氏家乘', '李', '李火德', '陇西堂', '广东省', '清朝', '道光庚戌重修', 6, 'all'],
  ['延陵吴氏宗谱', '吴', '吴季札', '至德堂', '江苏省', '清朝', '乾隆己酉初修', 8, 'all'],
  ['荥阳郑氏族谱', '郑', '郑露', '荥阳堂', '福建省', '明朝', '嘉靖壬寅初修', 2, 'all'],
  ['济阳蔡氏族谱', '蔡', '蔡元鼎', '济阳堂', '福建省', '清朝', '光绪丁未重修', 5, 'all'],
  ['弘农杨氏家谱', '杨', '杨震', '四知堂', '陕西省', '清朝', '嘉庆丙子重修', 7, 'half'],
  ['清河张氏宗谱', '张', '张挥', '百忍堂', '浙江省', '民国', '民国戊辰重修', 9, 'all'],
  ['太原王氏族谱', '王', '王祐', '三槐堂', '山西省', '清朝', '康熙癸未初修', 6, 'all'],
  ['沛国刘氏宗谱', '刘', '刘开七', '彭城堂', '江西省', '清朝', '咸丰辛亥重修', 4, 'all'],
  ['宝树谢氏族谱', '谢', '谢安', '宝树堂', '浙江省', '清朝', '光绪庚子重修', 3, 'all'],
  ['高阳许氏家谱', '许', '许天正', '高阳堂', '福建省', '现代', '丙子年续修', 2, 'all'],
  ['南阳叶氏族谱', '叶', '叶大经', '南阳堂', '广东省', '民国', '民国乙亥重修', 3, 'none'],
  ['武功苏氏族谱', '苏', '苏益', '芦山堂', '福建省', '清朝', '道光丁酉重修', 2, 'all'],
  ['渤海欧阳氏宗谱', '欧阳', '欧阳万', '渤海堂', '江西省', '清朝', '乾隆甲午重修', 5, 'all'],
  // More of one surname, for whoever looks for its branches
  ['漳浦陈氏宗谱', '陈', '陈政', '将军堂', '福建省', '清朝', '光绪戊子重修', 4, 'all'],
  ['石码陈氏家谱', '陈', '陈均惠', '崇本堂', '福建省', '民国', '民国丁卯初修', 1, 'all'],
  ['义门陈氏宗谱', '陈', '陈旺', '义门堂', '江西省', '清朝', '同治庚午重修', 12, 'half'],
  ['南院陈氏族谱', '陈', '陈邕', '南院堂', '福建省', '明朝', '万历丙申初修', 2, 'none'],
  ['浯江陈氏族谱', '陈', '陈六郎', '浯江堂', '福建省', '清朝', '嘉庆丁丑重修', 2, 'all'],
  ['台南陈氏家乘', '陈', '陈永华', '德聚堂', '台湾省', '民国', '民国庚申初修', 1, 'all'],
  ['潮阳陈氏族谱', '陈', '陈汤征', '追远堂', '广东省', '清朝', '光绪乙未重修', 3, 'all'],
  ['新会陈氏族谱', '陈', '陈宣', '德馨堂', '广东省', '清朝', '道光己亥重修', 5, 'all'],
  ['永嘉陈氏宗谱', '陈', '陈傅良', '止斋堂', '浙江省', '民国', '民国癸未重修', 3, 'all'],
  ['莆田陈氏族谱', '陈', '陈迈', '玉湖堂', '福建省', '现代', '癸未年续修', 6, 'all'],
  ['龙海林氏家谱', '林', '林晋安', '双桂堂', '福建省', '清朝', '光绪己丑重修', 2, 'all'],
]

export interface Volume {
  id: number
  bookId: number
  snIndex: number
  /** How many volumes its book has. */
  volumeNum: number
  name: string
  firstName: string
  ancestor: string
  hall: string
  province: string
  period: string
  editDate: string
  editor: string
  version: string
  clanNumber: string
  totalPage: number
  hasEBook: boolean
  isFree: boolean
  /** Yuan; 0 for what cannot be bought. */
  price: number
}

/** Pages of the volumes that try the reader, by id: a short one, longer ones and a very long one. */
const pagesOf: Record<number, number> = { 101: 48, 102: 186, 103: 12, 2601: 500 }

const volumesOf = (facts: BookFacts, i: number): Volume[] => {
  const [name, firstName, ancestor, hall, province, period, editDate, count, scans] = facts
  const bookId = i + 1
  const number = `OSG-${String(bookId).padStart(4, '0')}`
  return Array.from({ length: count }, (_, at) => {
    const id = bookId * 100 + at + 1
    const hasEBook = scans === 'all' || (scans === 'half' && at < count / 2)
    const isFree = hasEBook && at === 0 && bookId % 3 === 1
    return {
      id,
      bookId,
      snIndex: at + 1,
      volumeNum: count,
      name,
      firstName,
      ancestor,
      hall,
      province,
      period,
      editDate,
      editor: `${firstName}${['维藩', '鸿猷', '绍棠', '毓秀', '敬亭'][i % 5]}`,
      version: period === '现代' ? '铅印本' : i % 4 ? '木刻活字本' : '手抄本',
      clanNumber: count > 1 ? `${number}-${at + 1}` : number,
      totalPage: hasEBook ? (pagesOf[id] ?? 60 + ((id * 37) % 140)) : 0,
      hasEBook,
      isFree,
      price: hasEBook && !isFree ? 58 + ((bookId * 7) % 5) * 10 : 0,
    }
  })
}

/** Every book as its volumes, in the library's order. */
export const catalogue = books.map(volumesOf)
export const volumes = catalogue.flat()
export const bookOf = ({ bookId }: Volume) => catalogue[bookId - 1]!

/** The libraries that keep a copy on paper. */
export const holdings = ({ bookId, province }: Volume) => [
  {
    orgFull: province === '台湾省' ? '台湾图书馆' : `${province}图书馆`,
    address: `${province}图书馆古籍部`,
    fullText: `K820.9/${1000 + bookId * 13}`,
  },
  { orgFull: '国家图书馆', address: '北京市西城区文津街 7 号古籍馆', fullText: `地 ${2100 + bookId}` },
]
