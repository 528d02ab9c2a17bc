import { api } from '@/api'
import { $cache } from '@/utils'

/** The click on an advertisement that led to the shop. It is kept until the advertiser has been told. */
const KEY = 'tencent_click_id'

export function keepClick({ qz_gdt, gdt_vid }: Record<string, string>) {
  const id = qz_gdt || gdt_vid
  if (id) $cache.set(KEY, id)
}

export const keptClick = () => $cache.get<string>(KEY)
export const forgetClick = () => $cache.remove(KEY)

/** Reports the click in the background; if that fails, it goes along with the next order. */
export function reportClick() {
  const id = keptClick()
  if (!id) return
  api.tencent.report(id).then(
    ({ msg }) => msg === 1 && forgetClick(),
    () => {},
  )
}
