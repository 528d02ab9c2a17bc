import { childrenSentence } from '@/family/children-sentence'
import type { DateAudience } from '@/types/project'
import { LifeStatus, type ChildMention } from '@/types/member'
import { isSurname } from '../base/surnames'
import { writtenDate } from './dates'
import type { Lineage, Member } from './records'
import { scriptOf } from './script'
import { isChild, isChildsAge, type Tree } from './tree'

/** The life of a member in words: one text for the lineage's prose, the popup, a registered household and the book. */

/** A piece of a life; dates say who may read them. */
export type Words = string | { date: string; audience: DateAudience }

export const inPlainText = (words: Words[]) =>
  words.map(word => (typeof word === 'string' ? word : word.date)).join('')

/** Everything that the texts about a lineage's members depend on. */
export interface LifeContext {
  tree: Tree
  lineage: Pick<Lineage, 'firstName' | 'settings'>
  /** Leaves out of a member the dates that are not for these readers. */
  open: (member: Member) => Member
  /** The readers of the dates of birth, and those of the dates of death. */
  audiences?: [DateAudience, DateAudience]
}

/** The audiences from everybody to nobody. */
const widest: DateAudience[] = [1, 2, 3, 0]
const narrower = (...audiences: [DateAudience, DateAudience]) =>
  widest[Math.max(...audiences.map(audience => widest.indexOf(audience)))]!

/** How texts and trees call those who did not come by birth. */
const heirs: Record<string, string> = { 承嗣: '嗣', 兼祧: '祧' }
export const textRelation = ({ relation }: Member) => heirs[relation] ?? relation

/** Surname and given name in one. Those in letters have a gap: Tan Wei Ming. Older records may begin with T and an Wei Ming. */
export const wholeName = (surname: string, given: string) =>
  surname + (/[\p{Lu}\p{Ll}]{2}$/u.test(surname) && /^[\p{Lu}\p{Ll}]/u.test(given) ? ' ' : '') + given

type Names = Pick<LifeContext['lineage'], 'firstName' | 'settings'>

/** A wife of whom only the surname is known is called by it: 刘氏. One that was entered as 周氏, 氏, or whole needs no word. */
export const wordForWife = ({ firstName, isWife }: Member) =>
  isWife && isSurname(firstName) && firstName !== '氏' ? '氏' : ''

/** The word for a given name that nobody knows; nothing where the surname says more. */
function wordForUnnamed({ firstName: own }: Names, member: Member) {
  const { firstName, isWife, status } = member
  if (isWife) return wordForWife(member)
  if (firstName !== own && !isSurname(firstName)) return ''
  return status === LifeStatus.deceased ? '失名' : '未名'
}

/** A name as the lineage writes it, and also one that is not known: 刘氏 for a wife, 陈失名 for a son. */
export function writtenName(lineage: Names, member: Member, firstName = member.firstName) {
  const { surname, given } = scriptOf(lineage.settings)
  return wholeName(surname(firstName), given(member.name || wordForUnnamed(lineage, member)))
}

/** A name as the lineage's book writes it: without the surname that all have, but for a daughter who was entered as 陈氏. */
export function bookName(lineage: Names, member: Member) {
  const isOwn = member.firstName === lineage.firstName && !member.isWife && member.name !== '氏'
  return writtenName(lineage, member, isOwn ? '' : member.firstName)
}

/** The word for a child who did not come by birth, such as 嗣子; empty for others. */
export function heirName(member: Member) {
  const kind = textRelation(member)
  return ['嗣', '祧', '抚'].includes(kind) ? kind + (member.sex === '女' ? '女' : '子') : ''
}

/** "文远长子"; nothing for those whose father is not in the lineage, or not theirs. */
function kinOf({ tree, lineage }: LifeContext, member: Member) {
  const father = member.isWife ? undefined : tree.father(member)
  return father && isChild(member)
    ? bookName(lineage, father) + scriptOf(lineage.settings).text(heirName(member) || member.rankingText)
    : ''
}

/**
 * Children stand with their mother, or with the member when she is not known. Where there is one wife and only some of them name
 * her, all stand with the member: brothers and sisters are not told apart.
 */
export function childrenOf(
  { tree, lineage }: Pick<LifeContext, 'tree' | 'lineage'>,
  person: Member,
  nameOf: (child: Member) => string,
) {
  const { text } = scriptOf(lineage.settings)
  const holder = tree.holder(person)
  const { id } = holder
  const all = tree.ownChildren(holder)
  const motherOf = ({ motherId }: Member) => tree.motherId(id, motherId)
  const areApart = tree.spouses(id).length > 1 || all.every(motherOf)
  const list = all.filter(child => ((areApart && motherOf(child)) || id) === person.id)
  const mention = (child: Member): ChildMention => ({
    id: child.id,
    name: nameOf(child),
    value: text(textRelation(child)),
  })
  return {
    boy: list.filter(({ sex }) => sex === '男').map(mention),
    girl: list.filter(({ sex }) => sex === '女').map(mention),
  }
}

/** How somebody belongs to the family who is counted among the born children. */
const ways: Record<string, string> = { 出嗣: '出嗣', 出祧: '出祧', 奉祀: '奉祀', 养: '收养' }
/** A son marries into his wife's family, a daughter's husband into hers. */
const wayOf = ({ isWife, relation, sex }: Member) => {
  if (isWife) return ''
  return relation === '赘' ? (sex === '女' ? '招赘' : '入赘') : ways[relation]
}

/** Texts that bring their own word, such as 与夫合葬凤凰山. Places may have its sign as well: 坟前村, 乱葬岗, 仙居. */
const worded = {
  realName:
    /^(([又学學乳小奶幼花俗原本大官谱譜派族榜庠法艺笔]|曾用)名|[外绰别]?[号號]|[字讳諱谥諡]|又叫|俗称|人称)./,
  birthPlace: /(人|出生)$|^(出生|生[于在])/,
  hometown: /(人|[迁遷][来來])$|^([祖原]?籍|[世原始]居|先[祖世]|祖[上先]|老家|[迁遷]自|[由从自].+[迁遷])/,
  habitationDetail:
    /^([现現]?[现現定徙移迁遷旅寓侨客常长久暂家]?[居住]|现?在|落[户籍]|移民|随(?!州|县)|外?[迁遷](?![安西江][市县镇]))/,
  song: /^.{0,2}[赞贊讚诗詩颂頌铭銘](曰|云?[：:])/,
  grave:
    /^([与與埋撒]|位[于於]|[夫妻妇婦]{0,2}合[墓冢塚]|已?火化|长眠|骨灰(?!堂|楼)|[^\s，。；、（(]*((?<!乱)葬|(安[放息]|存放|[墓坟墳茔冢厝][地山址]?)(位于|[在于：])))/,
}

/** Puts a word before a text that does not bring one. */
const led = (word: string, text = '', own?: RegExp) =>
  !text || text.startsWith(word) || own?.test(text) ? text : word + text
/** The rank of a spouse behind her father's name, unless that was entered as 李长根之女. */
const rankBehind = ({ fatherName = '', rankingText }: Member) =>
  /女$|[之长次]子$/.test(fatherName) ? '' : rankingText
/** A text that needs no full stop, and what is left off one that a comma follows: looked for once in a row of such signs. */
const ENDED = /[。！？…][”’」』）]*$/
const STOPS = /(?<![，。；、\s])[，。；、\s]+$/

/** The life itself: facts in one sentence, which may begin with who it is, then what was written about it. */
export function lifeOf(
  { lineage, open, audiences = [1, 1] }: LifeContext,
  member: Member,
  who = '',
): Words[] {
  const { settings } = lineage
  const { text, fullName } = scriptOf(settings, lineage.firstName)
  const shown = open(member)
  const { school = '', education = '', major = '', job = '', bei, birthData, deathData, lifeTime } = shown
  const isDead = shown.status === LifeStatus.deceased
  const way = wayOf(shown)
  const marriage = { 2: '招赘', 3: '离婚' }[shown.married ?? 0]
  const isMarriageTold = marriage === way || (shown.isWife && shown.relation === '离异')
  const phrase = (words = ''): Words[] => (words ? [text(words.replace(STOPS, ''))] : [])
  const dated = (word: string, data: typeof birthData, audience: DateAudience): Words[] => {
    const date = writtenDate(data, settings)
    // 生于清末, but 生不详.
    const lead = /^([不未]详|[失无待]考)/.test(date) ? word.replace(/于$/, '') : word
    return date ? [text(lead), { date: text(date), audience }] : []
  }
  const notes = [shown.remark, shown.introduction, shown.remark2, led('赞曰：', shown.song, worded.song)]
    .map(note => note?.trim() ?? '')
    .filter(note => note)
  // A note may say more: 出嗣叔父文远. But 收养一女 tells of somebody else.
  const isTold = way && way !== ways.养 && [shown.sideRemark, ...notes].some(note => note?.startsWith(way))
  const facts: Words[][] = [
    who ? [who] : [],
    phrase(shown.preface),
    shown.isWife && shown.fatherName ? [fullName(shown.fatherName) + text(rankBehind(shown))] : [],
    phrase(isTold ? '' : way),
    phrase(
      bei &&
        (/[辈輩派]$|[\d一二三四五六七八九十]世$/.test(bei) ? bei : `${bei.replace(/(?<=.)字$/, '')}字辈`),
    ),
    phrase(shown.nameRemark),
    phrase(led(settings.realNameKey, shown.realName, worded.realName)),
    phrase(shown.otherName),
    phrase(shown.titles),
    phrase(shown.identity),
    phrase(shown.sideRemark),
    dated('生于', birthData, audiences[0]),
    phrase(led('出生地', shown.birthPlace, worded.birthPlace)),
    phrase(led('祖居', shown.hometown, worded.hometown)),
    phrase(school + education),
    phrase(major + job),
    phrase(led(isDead ? '居' : '现居', shown.habitationDetail, worded.habitationDetail)),
    phrase(isMarriageTold ? '' : marriage),
  ]
  if (isDead)
    facts.push(
      dated(shown.deathKey || settings.deathWord || '卒于', deathData, audiences[1]),
      // The age would tell one date from the other.
      lifeTime
        ? [
            text(isChildsAge(lifeTime) ? '年仅' : '享年'),
            { date: String(lifeTime), audience: narrower(...audiences) },
            text('岁'),
          ]
        : [],
      phrase(led('葬', shown.grave, worded.grave)),
    )
  const sentence = facts.filter(fact => fact.length).flatMap((fact, i) => (i ? ['，', ...fact] : fact))
  return [
    ...sentence,
    ...(sentence.length ? ['。'] : []),
    ...notes.map(note => text(ENDED.test(note) ? note : `${note}。`)),
  ]
}

/** "生子大，生女芳。", of the children who stand with somebody. */
function childrenIn(context: LifeContext, member: Member): Words[] {
  const { lineage } = context
  const { text } = scriptOf(lineage.settings)
  const { boy, girl } = childrenOf(context, member, child => bookName(lineage, child))
  const children = childrenSentence('', boy, girl)
  return [
    ...children.map(part => (part.id === undefined ? text(part.text) : part.text)),
    ...(children.length ? ['。'] : []),
  ]
}

/** Somebody's life and children, as one paragraph that may begin with who it is. */
export const paragraphOf = (context: LifeContext, member: Member, who = kinOf(context, member)): Words[] => [
  ...lifeOf(context, member, who),
  ...childrenIn(context, member),
]

/** The paragraph with those of the spouses. Children are told of after a marriage, unless there were several. */
export function wholeLife(context: LifeContext, member: Member): Words[] {
  const { tree, lineage } = context
  const { text } = scriptOf(lineage.settings)
  const marriages = tree
    .spouses(member.id)
    .map(wife => paragraphOf(context, wife, text(wife.relation || '配') + bookName(lineage, wife)))
  const children = childrenIn(context, member)
  return [
    ...lifeOf(context, member, kinOf(context, member)),
    ...(marriages.length > 1 ? [children, ...marriages] : [...marriages, children]).flat(),
  ]
}
