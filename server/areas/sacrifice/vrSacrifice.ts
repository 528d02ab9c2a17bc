import type { Replies } from '@/api/sacrifice/vrSacrifice'
import { PayType } from '@/types/wallet'
import { forUsers, ok, refuse, unlessRefused, type Call, type Operations } from '../../base/operations'
import { confirmByCode, createOrder, onSettled } from '../../base/payment'
import { table, type Row } from '../../base/records'
import { webPage } from '../../base/webPage'
import page from '../../pages/vr.html?raw'
import { memorials, openMemorial } from './memorials'

/** A scene to look around in, and the incense that visitors have paid for there. */
interface Work extends Row {
  title: string
  offerings: number
  /** The photo that is looked at. */
  scene: string
}

export const vrWorks = table<Work>('vrWorks', () => [
  { id: 1, title: '颍川陈氏宗祠', offerings: 36, scene: 'altar' },
  { id: 2, title: '始祖陵园', offerings: 12, scene: 'sweep' },
])

const wanted = (call: Call) => call.db(vrWorks).get(call.int('id')) ?? refuse('没有找到此场景')

onSettled<number>('incense', (db, { data }) => {
  const work = db(vrWorks).get(data)
  if (work) work.offerings++
})

/**
 * Where a hall or a grave can be looked at all around; empty without such a scene. A grave shows the `name`.
 * The app shows the address as it is, so the caller's token stands there, behind the "#", where it reaches no log.
 */
export function sceneUrl(
  { origin, token }: Call,
  work: number | undefined,
  place: { scene: 'altar' | 'sweep'; vrtitle: string; name?: string },
) {
  if (!work) return ''
  return `${origin}/vr/scene?${new URLSearchParams({ work: String(work), ...place })}#/?token=${token}`
}

export default {
  'GET /vr/scene': () => webPage('VR', page),
  'GET /vr/work/:id': call => {
    const { id, title, scene } = wanted(call)
    const grave = call.db(memorials).find(({ vrId }) => vrId === id)
    const query = new URLSearchParams({
      work: String(id),
      scene,
      name: (grave && unlessRefused(() => openMemorial(call, grave.id).person.name)) ?? '',
    })
    // The app adds the user's token at the end. Behind the "#" it reaches no log.
    return ok({ url: `${call.origin}/vr/scene#/?${query}`, title })
  },
  'GET /vr/offerings/:id': call => ok(wanted(call).offerings),
  'POST /vr/order': forUsers(call => {
    const { id, title } = wanted(call)
    return ok(
      createOrder(call, {
        kind: 'incense',
        amount: 100,
        title: `${title}敬香`,
        payType: PayType.wechat,
        data: id,
      }),
    )
  }),
  'GET /vr/sacrifices/payconfirm': confirmByCode,
} satisfies Operations<Replies, 'GET /vr/scene' | 'GET /vr/offerings/:id' | 'POST /vr/order'>
