/** Albums, videos and texts of the samples: those of a person's life, and those of a hall. */

interface Media {
  id: number
  kind: 'person' | 'hall'
}

const MAP = '/images/app2/xungen/keepsake-map.png'
const LETTER = '/images/app2/xungen/keepsake-letter.png'
const PORTRAIT = '/images/app2/xungen/keepsake-photo.png'
const VILLAGE = '/images/village/gutang.png'

const photos = (...scenes: string[]) => scenes.map(scene => `photo-${scene}-square`)
const oldPhotos = (...scenes: string[]) => scenes.map(scene => `photo-${scene}-square-old`)

const albums: [kind: Media['kind'], title: string, pictures: string[]][] = [
  [
    'person',
    '老厝门前',
    [VILLAGE, ...oldPhotos('group', 'tea', 'kite'), MAP, ...photos('tea', 'kite', 'group', 'lanterns')],
  ],
  ['person', '一九八六年春节', ['goods-10', ...photos('couplets', 'lion', 'feast', 'wrap', 'lanterns')]],
  ['person', '田头的早晨', [...photos('harvest', 'climb', 'kite'), 'village-rice-2']],
  ['person', '手抄族谱', [1, 4, 8, 12, 16, 30, 31, 32].map(page => `/library/scan/102/${page}`)],
  ['person', '学堂旧影', oldPhotos('read', 'group', 'couplets', 'kite')],
  ['person', '修桥铺路', ['village-tulou-river-4', ...photos('climb', 'group', 'feast')]],
  ['person', '七十大寿', photos('feast', 'group', 'lion', 'puppets', 'wrap', 'tea', 'altar')],
  ['person', '榕树下的茶桌', [...photos('tea'), 'goods-24', ...oldPhotos('tea'), 'goods-26']],
  ['person', '与孙辈合影', photos('read', 'couplets', 'wrap', 'kite', 'lanterns', 'sea')],
  ['person', '南靖访亲', ['village-tulou-5', 'village-tulou-river-4', ...photos('tea', 'feast', 'group')]],
  ['person', '书信与账本', [LETTER, 'goods-39', 'goods-38', 'goods-abacus']],
  ['person', '水仙花开', ['goods-35', 'goods-5', 'goods-10']],
  ['person', '最后一个中秋', [...photos('dice', 'lanterns', 'feast'), PORTRAIT]],
  ['hall', '冬祭', photos('altar', 'group', 'dumplings', 'feast', 'puppets', 'lion')],
  ['hall', '重修正厅', [...photos('group', 'altar', 'couplets'), VILLAGE]],
  ['hall', '碑刻与匾额', ['goods-13', 'goods-14', ...photos('sweep'), 'goods-18', 'goods-19']],
  ['hall', '旧祠堂影像', oldPhotos('altar', 'group', 'feast', 'lion')],
]

export const sampleAlbums = albums.map(([kind, title, pictures], i) => ({ id: i + 1, kind, title, pictures }))

/** Scenes of clan life that a film and a photo show alike. */
const videos: [kind: Media['kind'], ...scenes: string[]][] = [
  ['person', 'climb', 'read', 'wrap', 'couplets', 'lanterns', 'boat', 'puppets'],
  ['hall', 'altar'],
]

export const sampleVideos = videos
  .flatMap(([kind, ...scenes]) => scenes.map(scene => ({ kind, scene })))
  .map((video, i) => ({ id: i + 1, ...video }))

const articles: [kind: Media['kind'], title: string, source: string, picture: string, text: string][] = [
  [
    'person',
    '父亲的算盘',
    '家人口述',
    'goods-abacus',
    '父亲在供销社管了二十三年账，用的一直是同一把算盘。\n珠子磨得发亮，横梁断过一次，他自己削了竹片接上。有人劝他换一把，他说：“手认得它，错不了。”\n他退休那天，把算盘擦干净，放进抽屉，旁边压着一张纸：账已清，无亏欠。',
  ],
  [
    'person',
    '老厝的门槛',
    '颍川陈氏家史',
    VILLAGE,
    '老厝的门槛高一尺二寸，中间被踩出一道弯。\n小时候我们跨不过去，他就坐在门槛上，一个一个抱过来。后来他的腿脚不便，换成我们扶着他跨。\n翻修时工匠说可以换新料，全家人都摇头。',
  ],
  [
    'person',
    '一碗碗糕',
    '邻里回忆',
    'photo-cakes-wide',
    '七月半前后，整条巷子都闻得到米浆发酵的香气。\n碗糕蒸好，第一笼祭祖，第二笼分给邻居，自己家吃的总是最后一笼。\n问起诀窍，答案只有一句：水要等，火要等，人也要等。',
  ],
  [
    'person',
    '祭先考文',
    '清明家祭',
    'photo-sweep-wide',
    '岁次清明，草木萋萋。子孙聚于墓前，谨以清茶时果，敬告先灵。\n忆昔养育之恩，教诲之言，犹在耳畔。今家中老幼平安，勤俭未改，可慰九泉。\n伏惟尚飨。',
  ],
  [
    'person',
    '抄谱的冬天',
    '修谱记事',
    'photo-couplets-wide',
    '旧谱被虫蛀了三分之一，他向各房借来残本，对着抄。\n那个冬天特别冷，墨汁结了薄冰，他把砚台放在火笼上。抄完最后一页，已是腊月二十八。\n如今数字族谱里启字辈到昌字辈的名字，都从那一本而来。',
  ],
  [
    'person',
    '桥头那盏灯',
    '村志',
    'photo-lanterns-wide',
    '石桥没有栏杆，夜里常有人落水。他在桥头立了一根木杆，每晚点一盏油灯。\n一点就是十一年，直到村里通了电。',
  ],
  [
    'person',
    '他教我写名字',
    '晚辈来稿',
    'photo-read-wide',
    '先写左耳旁，再写东。他握着我的手说，姓要写得正，名要写得稳。\n后来我签过很多次名字，每一次都想起那只手的温度。',
  ],
  [
    'person',
    '家书三则',
    '旧信整理',
    'goods-38',
    '其一：钱已收到，家中不缺，你在外先顾好自己。\n其二：荔枝熟了，托阿明带去一篮，路上怕闷坏，你先挑软的吃。\n其三：不必常回，心里记得路就好。',
  ],
  [
    'person',
    '龙眼树',
    '家人口述',
    'photo-tea-wide',
    '屋后那棵龙眼是他成亲那年种下的，祖母说要种就种两棵，好做伴。\n一棵在台风里倒了，另一棵年年结果。他走后的那个秋天，果子结得压弯了枝。',
  ],
  [
    'person',
    '渡口记',
    '乡土文选',
    'photo-sea-wide',
    '九龙江西溪有一处渡口，撑船的人姓陈。过江的学生不收钱，只要带一句今天学的课文念给他听。\n许多年后，有人在省城的讲台上，说起自己最早的听众。',
  ],
  [
    'person',
    '像赞',
    '族谱卷首',
    PORTRAIT,
    '貌温而厉，言简而诚。耕读传家，不求其名。\n桥成于野，灯明于汀。子孙绳绳，视此仪型。',
  ],
  [
    'hall',
    '颍川堂重修记',
    '族谱艺文',
    'photo-group-wide',
    '堂始建于清乾隆年间，坐北朝南，三进两廊。岁久梁蠹，瓦漏于春。\n族人合议，各尽其力，历九月而成。旧料可用者仍用之，新料必与旧同。\n后之登斯堂者，见一榫一瓦，当思来处。',
  ],
  [
    'hall',
    '冬祭仪程',
    '宗祠理事会',
    'photo-altar-wide',
    '冬至日辰时集合，巳时行礼。主祭一人，陪祭四人，各房长者依次上香。\n礼毕分胙，老者先，幼者次。外地族人可在线上献香，名录随后张贴于廊下。',
  ],
]

export const sampleArticles = articles.map(([kind, title, source, picture, text], i) => ({
  id: i + 1,
  kind,
  title,
  source,
  text,
  picture,
  friendlyTime: `${1 + (i % 12)}月${3 + ((i * 7) % 25)}日`,
}))
