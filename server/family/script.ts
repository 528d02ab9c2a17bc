import { createRequire } from 'node:module'
import type { ClanSettings } from '@/types/clan'
import { surnameOf } from '../base/surnames'
import words from './old-words.txt?raw'

/**
 * How a lineage writes texts and names: as they were entered, in simplified signs, or in traditional ones. For these a dictionary of
 * modern words is not enough. What a sign means in a genealogy is told by the first of these that knows it:
 *
 * 1. `meant`: what stands beside it, as in 国贤后裔 or 谷三石.
 * 2. `ownName`: the family's surname, whose people are written as on their cards.
 * 3. `oldSign`: a surname, which stays as it is, as in 长适于.
 * 4. `old-words.txt`: a word, which stands before those of the dictionary. Each sign has its own lines there.
 *
 * A phrase that comes out wrong goes into the table of `script.test.ts` first. Then a word mends it, or a pattern if no word can.
 */

type Write = (text: string) => string
const NAMES_ONLY = 2

/** Simplified signs; traditional ones as books have them today, such as 群 and 為; or as the old dictionaries do: 羣 and 爲. */
type Form = 'simplified' | 'printed' | 'old'

/** The scripts that a lineage can choose. */
const forms: Record<number, Form | undefined> = { 1: 'printed', 2: 'simplified' }

const loaded = new Map<Form, Write>()

/** The dictionaries are large, and few lineages ask for them. */
function converter(form: Form): Write {
  if (!loaded.has(form)) loaded.set(form, load(form))
  return loaded.get(form)!
}

/** 乾 where it means dry, and is simplified. In names and burial directions it is the trigram, which stays as it is. */
const DRY =
  /乾(?=[燥旱枯涸糧粮淨净脆癟瘪瘦裂渴咳巴杯柴草飯饭菜果貨货酪洗電电舌爹媽妈爸兒儿親亲]|女[兒儿]|娘(?!家))|(?<=[餅饼曬晒晾吹烘烤焙擦枯筍笋菜豆薯認认])乾/g

function load(form: Form): Write {
  const require = createRequire(import.meta.url)
  if (form === 'simplified') {
    const { Converter } = require('opencc-js/t2cn') as typeof import('opencc-js/t2cn')
    const convert = Converter({ from: 't', to: 'cn' })
    return text => text.replace(DRY, '干').split('乾').map(convert).join('乾')
  }
  const { ConverterFactory, Locale } = require('opencc-js/cn2t') as typeof import('opencc-js/cn2t')
  // Genealogies tell of 丑 hours, 里 where people live and 余, who writes: such words, each with its old form, come first.
  const dictionary = [words.trim().replaceAll('\n', '|'), ...Locale.from.cn!.flat()]
  return ConverterFactory(dictionary, ['孃 娘|嚐 嘗|佈 布'], ...(form === 'printed' ? Locale.to.tw! : []))
}

/** Surnames that were always written so, though as words these signs have another traditional form. */
const OLD_SURNAMES = '于余范涂郁岳游朴干党种后丑斗里适咸占采秘'
/** What tells that 于 is a surname: 于氏, and the villages of such families. */
const OF_YU = '氏|家[村庄湾沟岭坳坪屯寨店堡营疃洼坡畈垄埠]'
/** Signs in a text that stay as they are. Most texts have none of these, which the first look finds out. */
const oldSign = new RegExp(
  `((?=[${OLD_SURNAMES}])(?:${[
    // Surnames: 于氏; 长适于，次适游姓.
    `[${OLD_SURNAMES}](?=氏)`,
    '(?<=[适嫁聘娶配姓])[于余朴党](?=[姓家]|$|[，。、；：！？）\\s])',
    // 于 where a text begins, in lists of names, behind relatives and before titles.
    '(?<=^|[、：编\\s祖父母妣夫妻配适聘娶婿媳嫂甥])于(?=.{0,2}(?:$|[公，。、（(\\s]|[主总]?编))',
    '于(?=.{0,2}(?:先生|女士|孺人)|太?夫人|太君)',
    `于(?=${OF_YU}|家(?:$|[族宗家]?谱))`,
    // 岳 in places, names and relatives. After 湖南 or 其中 the dictionary would see a mountain: 南岳, 中岳.
    '岳(?=[阳州池飞父母丈翁家])',
  ].join('|')}))`,
)

const ERAS =
  '洪武|建文|永乐|宣德|正统|景泰|天顺|成化|弘治|正德|嘉靖|隆庆|万历|天启|崇祯|顺治|康熙|雍正|乾隆|嘉庆|道光|咸丰|同治|光绪|宣统|民国'

/** Signs with their old form, where what stands beside them tells their meaning better than the dictionary, or than a surname. */
const meant: [RegExp, string][] = [
  // At the end of a name, as in 字世范, or of 一族之范. Elsewhere it mostly is the surname.
  [/(?<=[之女母慈]|[字号讳名][^姓适嫁聘娶配])范(?!\p{Script=Han})/gu, '範'],
  // 国贤后裔, 其母后改嫁 and 10天后 tell of no queens.
  [
    /(?<![皇太吕])后(?=[裔代人嗣世迁徙移居定回复改嫁适娶配任葬又因随入来失无])|(?<=[\d几半余多那]天)后/g,
    '後',
  ],
  // 祥发妻李氏, but 其发妻李氏.
  [/(?<=\p{Script=Han})(?<![其之与和及以为的娶同元原配结公])发(?=妻)/gu, '發'],
  [
    /谷(?=[一二两三四五六七八九十百千万数若\d]+[干余]?[石担斗])|(?<=[一二两三四五六七八九十百千万数\d][石担])谷/g,
    '穀',
  ],
  // 系抱养 where a text begins with it, but 系出颍川.
  [/(?<=^|[，。；\s])系(?![出统谱图列表主字狱念])/g, '係'],
  // 余皆早卒, 余幼 and 余不详 tell of the others, 三万余元 of more. 余幼时 is the writer's own youth, 其名余不详 what he can't tell.
  [
    /(?<=[千万亿\d])余(?![氏里只])|余(?=[皆俱均悉尽各详略殇支房]|未[详录]|[失无待俟][考传嗣后]|早[卒逝夭殇亡故]|幼(?:殇|$|[，。；])|从略|仿此|不[录载])|(?<=^|[，。；\s])余(?=不详(?!\p{Script=Han}))/gu,
    '餘',
  ],
  // 余只身来台 tells of the writer.
  [/(?<=[\d几])余只/g, '餘隻'],
  [/(?<=\d)只(?![有剩为能是要])/g, '隻'],
  // 盒子里, 县志里 and 岁月里 are no villages, but 里人 live in one, and 长子里仁 is a name.
  [
    /(?<=[省子包库船厂宅墓廷诗话说训规联碑册案料史志录记章片纸忆命活体期争暗月脉液象》]|[一两三几]天|几十?年)(?<![长次幼二三四五六七八九]子)里(?![人中村镇乡])/g,
    '裏',
  ],
  // 对于, 毕业于 and 葬于 have no name behind them, but 书记于国强 has. Nor have 于是 and 始祖于洪武二年迁此.
  [
    new RegExp(
      '(?<=[对由至处属关始等载见录列入卒终殁逝故归居葬迁徙移源出在附善力业职作读立建寓籍勇乐忠死]|(?<!各)位|(?<!书)记|(?<![学医先])生|(?<![外叔伯])公)' +
        `于(?!${OF_YU})|于(?=[是此今斯\\d]|[宋元明清]?(?:${ERAS})|[宋元明清][初末代朝])`,
      'g',
    ),
    '於',
  ],
  // The dictionary would find 年历 in 六百年历史, 亲征 in 宗亲征集, and 厚朴 in 忠厚朴实.
  [/(?<![万农日])历(?=[任官宦仕经游史代来])/g, '歷'],
  [/征(?=[集求稿])/g, '徵'],
  [/朴(?=[实素])/g, '樸'],
  [/杰/g, '傑'],
]

/** Words that begin with a surname. */
const NO_NAMES =
  '万历|党[员委支中干]|干[部事]|范[围例畴]|云南|沈阳|岳麓|谷[雨物]|余[下者外]|游[学历]|适[宜当]|占[地有]|种[田地]|涂[改料]'

/** Where a family's own people stand in its texts, as in 始祖周三公 and 次子志发. They are written as on their cards. */
const ownName = (surname: string) =>
  new RegExp(
    `((?:(?<=^|\\P{Script=Han}|[祖父母子女孙弟兄侄婿长编配]|[周秦汉魏晋唐宋元明清]有?)(?!${NO_NAMES})${surname}|` +
      '(?<=[长次幼二三四五六七八九][子女])(?![适嫁]))\\p{Script=Han}{1,2})(?<!堂)(?=[公郎敬谨撰等]|\\P{Script=Han}|$)',
    'u',
  )

/** Given names, and signs in them, that mean something else than in texts: 余 as in 余庆, 范 as in 世范, 采 as in 文采. */
const OLD_GIVEN = new Map([...'于采郁游么佈', '干城'].map(name => [name, name]))
  .set('艳', '艷')
  .set('余', '餘')
  .set('准', '準')
  .set('范', '範')
  .set('昆仑', '崑崙')
  .set('洪钟', '洪鐘')
  .set('金钟', '金鐘')
  .set('贻谷', '貽穀')

/** Signs that names keep in simplified script. */
const KEPT = '昇陞璿脩祕於'

/** Signs that texts in traditional script have, too, though the dictionary knows an older form of them. */
const SHARED = '于云后台干丰朴岩杰采几愿辟并咨筑凶吁仆划挂污泄涌晒恒栖烟'

const asIs: Write = text => text

/** Writes what a pattern finds in one way, and all around it in another. */
const around =
  (pattern: RegExp, found: Write, rest: Write): Write =>
  text =>
    text
      .split(pattern)
      .map((part, i) => (i % 2 ? found(part) : rest(part)))
      .join('')

/** Writes sign by sign: the dictionary would find words in given names, such as hair in 润发. */
const bySigns =
  (write: Write): Write =>
  text =>
    [...text].map(write).join('')

let telling: Record<'simplified' | 'traditional', Set<string>> | undefined

/** The signs that tell in which script a text was entered. */
function tellingSigns() {
  if (telling) return telling
  const require = createRequire(import.meta.url)
  const { Locale } = require('opencc-js/cn2t') as typeof import('opencc-js/cn2t')
  const pairs = String(Locale.from.cn!.flat().at(-1))
    .split('|')
    .map(pair => pair.split(' ') as [string, string])
    .filter(([sign, old]) => sign !== old && !SHARED.includes(sign))
  return (telling = {
    simplified: new Set(pairs.map(([sign]) => sign)),
    traditional: new Set(pairs.map(([, old]) => old)),
  })
}

/** Leaves a text that was entered in traditional script as it is, but for single simplified signs in it. */
function unlessTraditional(write: Write): Write {
  const { simplified, traditional } = tellingSigns()
  return text => {
    const count = (script: Set<string>) => new Set([...text].filter(sign => script.has(sign))).size
    const found = count(traditional)
    if (!found || found <= count(simplified)) return write(text)
    return bySigns(sign => (simplified.has(sign) ? write(sign) : sign))(text)
  }
}

/** How texts, surnames and given names are written in a form, for a family whose surname may be known. */
function writing(form: Form, family = '') {
  const convert = converter(form)
  if (form === 'simplified') {
    const name = bySigns(sign => (KEPT.includes(sign) ? sign : convert(sign)))
    return { text: convert, surname: name, given: name }
  }
  const signs = bySigns(sign => OLD_GIVEN.get(sign) ?? convert(sign))
  const given = (text: string) => OLD_GIVEN.get(text) ?? signs(text)
  // Of some wives nobody knows more than 于氏.
  const surname = (text: string) => (OLD_SURNAMES.includes(text.replace(/氏$/, '')) ? text : convert(text))
  const prose = around(oldSign, asIs, convert)
  const name = (text: string) =>
    text.startsWith(family) ? surname(family) + given(text.slice(family.length)) : given(text)
  const own = /^\p{Script=Han}+$/u.test(family)
    ? around(ownName(family), name, family === '于' ? around(/(于)/, asIs, prose) : prose)
    : prose
  const text = (text: string) => own(meant.reduce((written, [sign, old]) => written.replace(sign, old), text))
  return { text: unlessTraditional(text), surname, given }
}

/** Whole names whose surname does not stand apart are written like the others. */
const withFullName = <T extends Record<'surname' | 'given', Write>>(written: T) => ({
  ...written,
  fullName: (text: string) => {
    const surname = surnameOf(text)
    return written.surname(surname) + written.given(text.slice(surname.length))
  },
})

/**
 * How a lineage writes its texts and names: as they were entered, or in the script that it has chosen. Its surname tells of whom its
 * texts speak.
 */
export function scriptOf(
  { languageConvert, languageConvertTarget }: Pick<ClanSettings, 'languageConvert' | 'languageConvertTarget'>,
  surname = '',
) {
  const form = forms[languageConvert]
  const written = form ? writing(form, surname) : { text: asIs, surname: asIs, given: asIs }
  return withFullName(languageConvertTarget === NAMES_ONLY ? { ...written, text: asIs } : written)
}

/** The script of old prints, by which the strokes of a name are counted, too. */
export const oldScript = () => withFullName(writing('old'))
