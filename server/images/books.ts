/*
 * Maps picture paths to functions that draw them as SVG. Nothing is drawn until an entry is
 * called. Covers and title pages get fixed sample texts, while page samples go through `format`,
 * which lays out the made-up family under the wanted format and turns a single page into a
 * picture.
 */
import type { BookPlan } from '@/types/book'
import { atOnce } from '../base/turns'
import { cover, titlePage } from '../book/covers'
import type { Person } from '../book/contents'
import { toSvg } from '../book/drawing'
import { layOut } from '../book/pages'

const texts = { title: '族谱', volume: '卷一', hall: '敦睦堂' }
const inner = {
  innerTitle: '族谱',
  innerHall: '敦睦堂',
  mainEditor: '',
  innerEditDate: '丙午年重修',
}
const shown = { showCover: 1, showInnerPage: 1 } as const

const life =
  '字仲文，生于清乾隆三十二年三月初八，卒于清道光六年九月十二，寿六十，葬天宝山。耕读传家，乡里称善。'
const person = (name: string, children: Person[] = [], text = life): Person => ({
  name,
  sex: '男',
  lifeTime: 70,
  life: [text],
  children,
})
/** A family of five generations, to show what a layout looks like. */
const family = person(
  '建业',
  [
    person('国源', [person('晓辉', [person('子轩'), person('子墨')]), person('晓岚')]),
    person('国梁', [person('晓峰', [person('子涵', [person('一诺')])])]),
  ],
  `始迁祖。${life}`,
)

function format(formatId: number, page: number) {
  const isModern = formatId === 8
  // The cast lets the plan carry just the fields set here, so the compiler does not report one
  // that `layOut` needs and this lacks. Format 8 gets direction 0, the other formats 1.
  const plan = {
    header: '族谱',
    volume: '卷一',
    hall: '敦睦堂',
    config: { format: { formatId, binding: 1, direction: isModern ? 0 : 1, pageSize: 0 } },
    cover: { showCover: 0, showInnerPage: 0 },
  } as BookPlan
  const chapter = { kind: 'lineage', title: '世系', first: 1, last: 5, root: family } as const
  return toSvg(atOnce(layOut(plan, [chapter], 'open')).page(page))
}

/** Covers and pages as the printed books themselves have them, so that everybody gets what they chose. */
export const books: Record<string, () => string> = {
  'app2/cover/type1-1': () => toSvg(cover({ ...shown, ...texts, type: 1 }, 560)),
  'app2/cover/type101-1': () => toSvg(cover({ ...shown, ...texts, type: 101 }, 560)),
  'app2/cover/inner-list-1': () => toSvg(titlePage({ ...shown, ...inner, innerType: 1 }, 560)),
  'app2/cover/inner-list-2': () => toSvg(titlePage({ ...shown, ...inner, innerType: 2 }, 560)),
}
// Three entries for each format: `format-1` and `preview-1-01` both draw page 1, `preview-1-02`
// draws page 2.
for (const id of [1, 3, 5, 8, 9]) {
  books[`app2/print/format-${id}`] = () => format(id, 1)
  for (const n of [1, 2]) books[`app2/print/preview-${id}-0${n}`] = () => format(id, n)
}
