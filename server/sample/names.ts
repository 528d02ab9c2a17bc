/** Names as families give them: the first character is shared by a generation, the second is the person's own. */

export const sons = [
  ...'华明德辉杰伟强军平安康宁泰福禄寿昌盛荣贵山川海江河林森松柏桐竹石玉金银铜钟鼎',
  ...'渊源泽润涛波浩瀚清洁正直诚信义礼智仁勇毅刚健雄豪俊彦儒雅文武斌栋梁材器量图书翰墨',
]

export const daughters = [...'兰芳梅英秀珍玉凤莲菊桂花香琴瑟淑贞惠敏丽娟娥婵娇婉柔静雅慧颖岚霞云燕莺萍蓉薇蕾']

/** Women of the families that married in: surnames of the neighbourhood. */
export const wives = [
  ...'林黄张李王吴刘蔡杨许郑谢郭洪曾邱廖赖徐周叶苏庄吕江何萧罗高潘简朱钟彭游詹胡施沈余卢梁赵颜',
]

export const modernWives = [
  '秀英',
  '玉兰',
  '美珠',
  '淑芬',
  '惠珍',
  '丽华',
  '素梅',
  '月娥',
  '碧霞',
  '雪琴',
  '亚芬',
  '宝珠',
  '锦云',
  '慧敏',
  '晓燕',
  '静怡',
  '雅婷',
  '思颖',
  '佳琪',
  '文静',
]

export const styles = [...'子伯仲叔季景元公孝克'].flatMap(a => [...'敬明达远卿甫山斋'].map(b => a + b))

export const hills = [
  '圆山',
  '石狮岩',
  '虎头山',
  '凤凰山',
  '后埔',
  '鹤山',
  '芝山',
  '南山寺后',
  '龙眼坡',
  '松柏林',
]
export const towns = ['石码镇', '海澄镇', '角美镇', '榜山镇', '浮宫镇', '颜厝镇', '九湖镇', '程溪镇']
