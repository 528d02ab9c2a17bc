/** By the first letter of how they are said as a surname. A surname's place gives its id, so later ones go to `added`. */
const byLetter = {
  A: '安 艾 敖 阿',
  B: '白 包 毕 鲍 卜 柏 边 卞 班 巴 薄 宾 闭 百里',
  C: '陈 曹 蔡 程 崔 常 成 柴 车 褚 岑 丛 池 迟 储 楚 谌 初 晁 淳于 单于',
  D: '邓 董 杜 丁 段 戴 窦 党 刁 豆 狄 都 邸 但 东方 端木 独孤',
  F: '冯 范 付 方 樊 符 房 费 封 丰 伏 奉 富',
  G: '郭 高 顾 龚 葛 耿 关 甘 谷 管 古 宫 桂 苟 巩 官 郜 盖 国 戈 辜 公 勾 干 公孙 公冶',
  H: '黄 胡 何 韩 侯 贺 郝 霍 华 和 惠 海 花 扈 赫 杭 哈 呼 衡 皇甫 赫连',
  J: '蒋 姜 金 贾 江 焦 纪 季 靳 吉 简 景 姬 鞠 荆 冀 井 计 晋 敬 嵇 居 揭',
  K: '孔 康 柯 寇 邝 匡 阚 况 亢',
  L: '李 刘 林 罗 梁 吕 卢 陆 廖 雷 龙 黎 鲁 兰 柳 凌 骆 蓝 路 连 芦 娄 冷 栾 郎 栗 劳 蔺 楼 厉 练 廉 来 鹿 逯 隆 利 令狐 闾丘',
  M: '马 孟 毛 莫 梅 苗 蒙 牟 穆 缪 麦 米 闵 明 麻 满 门 母 慕 茅 慕容 万俟',
  N: '牛 倪 聂 宁 农 南 那 诺 南宫',
  O: '欧 区 欧阳',
  P: '彭 潘 庞 裴 蒲 皮 盘 朴 平 普 浦 濮阳',
  Q: '秦 邱 钱 覃 齐 乔 曲 祁 屈 戚 瞿 全 仇 权 强 漆 卿 阙 裘 亓',
  R: '任 阮 冉 饶 荣 容 芮 茹 戎',
  S: '孙 宋 苏 沈 石 史 邵 施 申 尚 舒 单 盛 时 司 师 隋 商 沙 桑 佘 粟 帅 索 宿 斯 束 上官 司马 司徒 司空 申屠',
  T: '唐 田 谭 陶 汤 童 涂 滕 佟 谈 仝 屠 邰 檀 澹台 太史 拓跋',
  W: '王 吴 魏 汪 韦 万 武 温 文 伍 翁 卫 邬 巫 闻 位 乌 危 尉 闻人',
  X: '徐 谢 许 肖 夏 熊 薛 向 邢 辛 解 项 席 胥 奚 冼 宣 相 修 鲜 信 幸 夏侯 轩辕 西门',
  Y: '杨 袁 于 余 叶 姚 尹 闫 严 易 颜 岳 殷 俞 游 喻 尤 阳 晏 应 虞 苑 乐 郁 原 燕 鄢 伊 禹 云 雍 羊 印 玉 银 於 冶 元 衣 阴 尧 由 尉迟 宇文',
  Z: '张 赵 周 朱 郑 曾 钟 邹 庄 章 翟 詹 左 祝 卓 宗 臧 甄 仲 查 祖 支 战 湛 展 昝 智 植 诸葛 长孙 钟离',
}

const added = { F: '傅', H: '洪', L: '赖', Q: '丘', X: '萧', Y: '阎' }

/** Written otherwise, but counted by the census as those before them. */
const variants = '肖付丘闫'

/** The four hundred most frequent, in the order of the census. */
const frequent = `
  王李张刘陈杨黄赵吴周徐孙马朱胡郭何林高罗郑梁谢宋唐许邓冯韩曹曾彭萧肖蔡潘田董袁于余叶蒋杜苏魏程吕丁沈任
  姚卢傅付钟姜崔谭廖范汪陆金石戴贾韦夏邱丘方侯邹熊孟秦白江阎闫薛尹段雷黎史龙陶贺顾毛郝龚邵万钱严赖覃洪武莫孔
  汤向常温康施文牛樊葛邢安齐易乔伍庞颜倪庄聂章鲁岳翟殷詹申欧耿关兰焦俞左柳甘祝包宁尚符舒阮柯纪梅童凌毕
  单季裴霍涂成苗谷盛曲翁冉骆蓝路游辛靳欧阳管柴蒙鲍华喻祁蒲房滕屈饶解牟艾尤阳时穆农司卓古吉缪简车项连芦
  麦褚娄窦戚岑景党宫费卜冷晏席卫米柏宗瞿桂全佟应臧闵苟邬边卞姬师和仇栾隋商刁沙荣巫寇桑郎甄丛仲虞敖巩明
  佘池查麻苑迟邝官封谈匡鞠惠荆乐冀郁胥南班储原栗燕楚鄢劳谌奚皮粟冼蔺楼盘满闻位厉伊仝区郜海阚花权强帅屠
  豆朴盖练廉禹井祖漆巴丰支卿国狄平计索宣晋相初门云容敬来扈晁芮都普阙浦戈伏鹿薄邸雍辜羊阿乌母裘亓修邰赫
  杭况那宿鲜印逯隆茹诺战慕危玉银亢嵇公哈湛宾戎勾茅利於呼居揭干但尉冶斯元束檀衣信展阴昝智幸奉植衡富尧闭由
`.match(/欧阳|\S/g)!

const listed = [byLetter, added]
  .flatMap(table => Object.entries(table))
  .flatMap(([letter, names]) => names.split(' ').map(name => ({ letter, name })))
  .map((surname, i) => ({ id: i + 1, ...surname }))

const order = ({ name }: { name: string }) => {
  const place = frequent.indexOf(name)
  return place < 0 ? frequent.length : place
}

let rank = 0
/** By letter, and within a letter the most frequent first. `rank` tells how frequent a surname is. */
export const surnames = listed
  .toSorted((a, b) => order(a) - order(b))
  .map(surname => ({ ...surname, rank: variants.includes(surname.name) ? rank : ++rank }))
  .toSorted((a, b) => a.letter.localeCompare(b.letter))

export type Surname = (typeof surnames)[number]

/** A surname as somebody has typed it, without the word that people add: 陈姓, 陈氏. */
export const typedSurname = (text: string) => text.trim().replace(/(?<=.)[姓氏]$/, '')

/** A given name as somebody has typed it: many write the whole name. A woman of the surname Li may well be called Lina. */
export function givenName(typed: string, surname: string) {
  const rest = typed.startsWith(surname) ? typed.slice(surname.length) : ''
  return (!/^\p{Ll}/u.test(rest) && rest.trim()) || typed
}

const compounds = surnames.map(({ name }) => name).filter(name => name.length > 1)

/** Whether a text is a surname and no more: 刘 or 欧阳, but not 刘氏, 刘秀英 or Dupont. */
export const isSurname = (text: string) => /^\p{Script=Han}$/u.test(text) || compounds.includes(text)

/** The surname that a whole name begins with: 陈, 欧阳, or the first word of Tan Wei Ming. 林秀英 Lim Siew Eng is a 林. */
export const surnameOf = (fullName: string) =>
  compounds.find(name => fullName.startsWith(name) && fullName !== name) ??
  /^[^\s\p{Script=Han}]\S*(?=\s)|^./u.exec(fullName)?.[0] ??
  ''

export const surnameNamed = (text: string) => surnames.find(({ name }) => name === typedSurname(text))
