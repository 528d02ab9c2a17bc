import type { Replies } from '@/api/surname'
import type { Whole } from '@/types/common'
import type { Celebrity, DetailChapter, SurnameDetail, SurnameGroup, SurnameRecord } from '@/types/surname'
import { forUsers, ok, paged, refuse, type Call, type Operations } from '../../base/operations'
import type { Database } from '../../base/records'
import { surnameNamed, surnames, typedSurname, type Surname } from '../../base/surnames'
import { genealogyOf } from '../../sample/goods'
import {
  bookOf,
  isPerson,
  items,
  markupOf,
  portraitOf,
  sectionsOf,
  type Item,
  type Section,
} from '../../sample/surnames'
import { kind, type SurnameBook } from '../../sample/surnames/book'
import { notedOf, pedigreeOf } from './pedigrees'

/** The surname for users who have not said which is theirs. */
const USUAL = '陈'
const HOT = [...'王李张刘陈杨黄吴林', '欧阳']

const byRank = surnames.toSorted((a, b) => a.rank - b.rank)

const record = (db: Database, surname: Surname): SurnameRecord => ({
  id: surname.id,
  name: surname.name,
  isNew: !!pedigreeOf(db, surname),
  orderNum: surname.rank,
  clickNum: Math.round(186_000 / (surname.rank + 4)),
  introduction: bookOf(surname)?.introduction,
})

const savedBy = ({ signedIn, user }: Call) => (signedIn ? surnameNamed(user.profile.firstName) : undefined)

/** The surname that a call names by its id or its characters; with neither it is the user's own. */
function asked(call: Call) {
  const id = call.int('id')
  const name = call.text('firstName')
  if (id) return surnames.find(surname => surname.id === id)
  return name ? surnameNamed(name) : savedBy(call)
}

/** The surname whose hall opens for the user: their own, or else the usual one. */
function fitting(call: Call) {
  const known = savedBy(call) ?? surnameNamed(call.text('firstName'))
  return { surname: known ?? surnameNamed(USUAL)!, isDefault: !known }
}

const needSurname = ({ int }: Call) =>
  surnames.find(({ id }) => id === int('surnameId')) ?? refuse('没有找到当前姓氏信息')

const celebrity = ({ id, cover, title, tag }: Item): Celebrity => ({
  id,
  photo: cover,
  // The title of an article about a writer begins with the name.
  name: title.split('：')[0]!,
  tag,
})
const hall = ({ id, cover, title, sections }: Item) => ({
  id,
  img: cover,
  name: title,
  summary: sections[0]?.paragraphs[0] ?? '',
})

const peopleOf = ({ id }: Surname) => items.filter(item => item.surname.id === id && isPerson(item))
const templesOf = ({ id }: Surname) =>
  items.filter(item => item.surname.id === id && item.kind === kind.temples)

const chapter = (name: string, sections: Section[], pictures: string[] = []): DetailChapter => ({
  name,
  type: 1,
  details: [
    ...(pictures.length ? [{ type: 3, url: pictures.map(path => ({ path })) }] : []),
    ...sections
      .flatMap(({ paragraphs }) => paragraphs)
      .filter(text => !text.startsWith('/'))
      .map(content => ({ type: 1, content, align: 'justify', fontSize: '32rpx', fontWeight: 'normal' })),
  ],
})

const related = (name: string, people: Item[]): DetailChapter[] =>
  people.length ? [{ name, type: 2, relationList: people.slice(0, 4).map(celebrity) }] : []

/** The same portrait for the width of a page. */
const wide = (portrait: string) => portrait.replace('noted-', 'noted-wide-')

/** The chapters below one heading, one for each article. */
const chaptersOf = (found: Item[]) => found.map(({ title, sections }) => chapter(title, sections))

const founderOf = ({ founder }: SurnameBook) => ({
  img: portraitOf(founder.name)!,
  name: founder.name,
  summary: founder.summary,
})

function article(surname: Surname, type: number): SurnameDetail {
  const book = bookOf(surname)
  const own = items.filter(item => item.surname.id === surname.id)
  const rules = (group: string) =>
    chaptersOf(own.filter(item => item.kind === kind.rules && (item.group === '字辈') === (group === '字辈')))
  const { name } = surname
  if (!book) return { name: `${name}姓`, chapters: [] }
  const { founder } = book
  if (type === 5) return { name: `${name}姓字辈`, chapters: rules('字辈') }
  if (type === 6) return { name: `${name}姓家风`, chapters: rules('家风') }
  if (type === 2)
    return {
      name: founder.name,
      chapters: [
        ...sectionsOf(founder.text).map((section, i) =>
          chapter(section.title || '生平', [section], i ? [] : [wide(founderOf(book).img)]),
        ),
        ...related('后世名人', peopleOf(surname)),
      ],
    }
  return {
    name: `${name}姓百科`,
    chapters: [
      chapter('概说', sectionsOf(book.introduction)),
      ...chaptersOf(own.filter(item => item.kind === kind.origins || item.kind === kind.halls)),
      ...related('名人', peopleOf(surname)),
    ],
  }
}

const find = (call: Call) => items.find(({ id }) => id === call.int('id')) ?? refuse('内容不存在或已删除')

/** Something of the other surnames, another choice for each. */
const others = (surname: Surname, list: Item[]) =>
  list.filter((item, i) => item.surname.id !== surname.id && (i + surname.id) % 7 === 0).slice(0, 6)

export default {
  'GET /surname/v2/group-list': ({ db, text }) => {
    const wanted = typedSurname(text('name'))
    const groups: Whole<SurnameGroup>[] = []
    for (const surname of surnames) {
      const { id, name, letter } = surname
      if (!name.includes(wanted)) continue
      if (groups.at(-1)?.letter !== letter) groups.push({ letter, list: [] })
      groups.at(-1)!.list.push({ id, name, isNew: !!pedigreeOf(db, surname) })
    }
    return ok(groups)
  },
  'GET /surname/v2/list': call => {
    const wanted = typedSurname(call.text('name'))
    const found = byRank.filter(({ name }) => name.includes(wanted))
    return paged(call, found, surname => record(call.db, surname))
  },
  'GET /surname/v2/rank-list': ({ db, int }) =>
    ok(byRank.slice(0, int('top') || 10).map(surname => record(db, surname))),
  'GET /surname/v2/get': call => {
    const surname = asked(call)
    if (!surname) return ok(null)
    const book = bookOf(surname)
    return ok({
      ...record(call.db, surname),
      projectId: pedigreeOf(call.db, surname)?.projectId ?? null,
      ancestor: book ? founderOf(book) : null,
      celebrities: peopleOf(surname).map(celebrity),
    })
  },
  'GET /surname/v2/edition': call => {
    const surname = asked(call)
    return ok((surname && pedigreeOf(call.db, surname) && true) || null)
  },
  'GET /surname/v3/get': call => {
    const surname = asked(call)
    if (!surname) return ok(null)
    const { id, name } = surname
    const book = bookOf(surname)
    const pedigree = pedigreeOf(call.db, surname)
    const intro = (title: string, cover: string, text: string) => ({
      id,
      title,
      cover,
      description: '',
      children: sectionsOf(text).map((section, i) => ({
        id: i + 1,
        title: section.title,
        text: markupOf(section),
      })),
    })
    return ok({
      id,
      name,
      projectId: pedigree?.projectId ?? null,
      totem: book ? intro(`${name}姓图腾`, `/images/sample/totem-${id}.png`, book.totem) : null,
      ancestor: book
        ? intro(book.founder.name, founderOf(book).img, book.founder.text.replaceAll(/【.+?】/g, ''))
        : null,
      members: pedigree ? notedOf(call.db, pedigree.noted).slice(0, 8) : [],
    })
  },
  'GET /surname/v3/info/:surnameId': call => {
    const { id, name } = needSurname(call)
    return ok({ name, totem: `/images/sample/totem-${id}.png` })
  },
  'GET /surname/v3/product/:surnameId': call => {
    const { id, name } = needSurname(call)
    const img = `/images/sample/genealogy-${id}.png`
    return ok(bookOf({ name }) ? { id: genealogyOf(id), img, surname: name } : null)
  },
  'GET /surname/v3/check': call => {
    const { surname, isDefault } = fitting(call)
    return ok({ id: surname.id, isNew: !!pedigreeOf(call.db, surname), isDefault })
  },
  'GET /surname/v3/guide': call =>
    ok({
      default: record(call.db, fitting(call).surname),
      hotList: HOT.map(name => record(call.db, surnameNamed(name)!)),
    }),
  'POST /surname/v3/first-name/:name': forUsers(call => {
    call.user.profile.firstName = surnameNamed(call.text('name'))?.name ?? refuse('暂未收录该姓氏')
    return ok()
  }),

  'GET /surname/v2/article/ancestor-list': call => {
    const found = byRank.flatMap(surname => {
      const book = bookOf(surname)
      if (!book) return []
      const { img: avatar, name } = founderOf(book)
      return [{ surnameId: surname.id, avatar, name, surname: surname.name }]
    })
    const wanted = typedSurname(call.text('name'))
    return paged(
      call,
      found.filter(({ name, surname }) => `${name} ${surname}`.includes(wanted)),
    )
  },
  'GET /surname/v2/article/get': call => ok(article(needSurname(call), call.int('type'))),
  'GET /surname/v2/celebrity/list': call => ok(peopleOf(needSurname(call)).map(celebrity)),
  'GET /surname/v2/celebrity/recommend-list': call =>
    ok(others(needSurname(call), items.filter(isPerson)).map(celebrity)),
  'GET /surname/v2/celebrity/get/:id': call => {
    const { title, tag, cover, sections, surname, group, id } = find(call)
    const near = peopleOf(surname).filter(person => person.id !== id)
    return ok({
      name: title,
      chapters: [chapter(`${group} · ${tag}`, sections, [wide(cover)]), ...related(`同姓名人`, near)],
    })
  },
  'GET /surname/v2/hall/list': call => ok(templesOf(needSurname(call)).map(hall)),
  'GET /surname/v2/hall/recommend-list': call =>
    ok(
      items
        .filter(item => item.kind === kind.temples && item.surname.id !== call.int('surnameId'))
        .slice(0, 4)
        .map(hall),
    ),
  'GET /surname/v2/hall/get/:id': call => {
    const { title, cover, sections } = find(call)
    return ok({ name: title, chapters: [chapter('祠堂', sections, [cover])] })
  },
} satisfies Operations<Replies>
