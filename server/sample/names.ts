/** The second characters of sons' names, by the one that their generation shares. */
const sonsOf: Record<string, string> = {
  启: '元泰祥荣昌',
  世: '昌贤泽荣恩勋璋臣美',
  承: '祖烈家裕绪基先谟恩志德',
  宗: '仁义尧泽濂瀚源炳耀周孟颜',
  德: '辉润成修昭隆茂懋邻溥声容',
  昌: '盛运炽基文荣黎祚庆年图业',
  永: '泰福年康成安祥贞茂定昭嘉',
  志: '坚刚学新达成祥超仁和道宏谦',
  建: '功成勋东中民和章林德元文',
  国: '良兴安平庆忠辉荣清伟民华泰基贤',
  晓: '明晨光波刚军鸣阳宇斌毅松',
  子: '杰航墨睿恒昂哲瑞谦宁',
  一: '凡帆辰舟',
}
/** Second characters for all other generations, and for those whose own are used up. */
const anySon =
  '明华荣昌福祥贤才仁义礼信成达兴清源泉海山林峰辉光耀炳焕铭钧权廷章庭芳瑞鸿钦霖灿锦彬铨衡岐沛涵培坤乾'

/** The same for daughters of our time; before, they were not named after their generation. */
const daughtersOf: Record<string, string> = {
  晓: '红梅云丹芳莉玲霞敏琴',
  子: '怡萱琪欣悦珊薇雯',
  一: '诺朵苒',
}

export const secondCharacters = (character: string, isMan: boolean) =>
  [...((isMan ? sonsOf : daughtersOf)[character] ?? ''), ...(isMan ? anySon : '')].filter(
    second => second !== character,
  )

/** Women's names by their time. */
const women: [until: number, names: string][] = [
  [
    1912,
    '顺娘 淑娘 贞娘 月娘 巧娘 素娘 金娘 玉娘 瑞娘 秀娘 惠娘 兰娘 桂娘 柔娘 端娘 勤娘 婉娘 莲娘 锦娘 宝娘',
  ],
  [
    1946,
    '玉兰 淑贞 宝珠 美英 素华 秀琴 月娥 桂花 碧霞 金凤 彩云 锦绣 瑞珍 惠英 水仙 玉燕 淑惠 秀凤 玉英 素月 秋香 玉治 金枝 乌缎 阿桃',
  ],
  [
    1970,
    '美珍 惠芳 秀珍 丽珍 素珍 美珠 淑芬 亚芬 雪梅 爱华 丽云 惠琴 月华 凤英 玉梅 碧云 春梅 秋菊 红英 燕珠 宝玉 雪珍 惠珠 丽卿',
  ],
  [
    1990,
    '丽娟 雅芳 慧敏 志红 丽萍 海燕 雪芳 艺红 文婷 秀丽 燕玲 玉婷 惠娟 小梅 艺芬 丽琼 雅玲 旭红 毅芳 婉珍',
  ],
  [2100, '佳琪 雅婷 思颖 诗琪 欣怡 雨晴 梦婷 嘉欣 婉婷 舒雯 艺璇 靖雯 思涵 雨馨 若彤 语桐'],
]

export const womenOf = (year: number) => women.find(([until]) => year < until)![1].split(' ')

/** Surnames of the neighbourhood. */
export const neighbours = [
  ...'林黄张李王吴刘蔡杨许郑谢郭洪曾邱廖赖徐周叶苏庄吕江何萧罗高潘简朱钟彭游詹胡施沈余卢梁赵颜',
]

/** Names taken at the coming of age. */
export const styles = [...'子伯仲叔季景元孝克士'].flatMap(a => [...'敬达卿甫和直修宜'].map(b => a + b))

/** Where a family buries its dead, and where its daughters marry. */
export interface Country {
  hills: string[]
  towns: string[]
  /** Near the sea: people go abroad, and some of the biographies are set there. */
  coast?: boolean
}

const country = (hills: string, towns: string, coast = false): Country => ({
  hills: hills.split(' '),
  towns: towns.split(' '),
  coast,
})
export const zhangzhou = country(
  '天宝山 圆山 石狮岩 凤凰山 后埔 鹤峰 芝山 南山寺后 龙眼坡 松柏林 虎文山',
  '石码 海澄 角美 榜山 浮宫 颜厝 九湖 程溪 天宝 浦南 步文',
  true,
)
export const nanjing = country('楼后山 狮子岭 溪背坪 茶树岗 石门坳', '书洋 梅林 船场 金山 靖城 奎洋', true)
export const longyan = country('莲花山 登高山 虎岭 龙硿后山 松涛岗', '适中 雁石 白沙 江山 东肖 红坊')
export const inland = country('东岭 北原祖茔 西坡 村南新茔 柳林岗 凤鸣坡', '东关 城南 柳河 大王庄 北街 石桥')

/** The directions in which graves lie. */
export const directions = '坐乾向巽 坐坤向艮 坐子向午 坐壬向丙 坐辛向乙 坐癸向丁 坐申向寅'.split(' ')
