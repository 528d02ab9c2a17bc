import { api } from '@/api'
import type { DeliveryAddress } from '@/types/address'
import { dataOf, listOf } from '@/utils/reply'

const textsOf = ({ name, phone, province, city, district, detail }: DeliveryAddress) =>
  [name, phone, province, city, district, detail].map(text => text.trim()).join('\n')

/** Saves an address and gives its id. Where the server does not tell that of a new one, it is the newest that says the same. */
export async function saveAddress(form: DeliveryAddress): Promise<number> {
  const id = dataOf(await api.address.save(form)) || form.id
  if (id) return id
  const all = await api.address
    .list()
    .then(listOf)
    .catch(() => [])
  return Math.max(0, ...all.filter(address => textsOf(address) === textsOf(form)).map(address => address.id))
}
