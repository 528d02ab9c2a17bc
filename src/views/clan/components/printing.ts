import { api } from '@/api'
import { BuildConfig } from '@/config'
import type { PrintOrder } from '@/types/book'
import { $prompt } from '@/utils'
import type { OrderAddress } from './order-address.vue'

/** The picture of something that a book can be printed with; the server's own ones come without their host. */
export const pictureOf = ({ url }: { url: string }) => (url.startsWith('/') ? BuildConfig.imgUrl + url : url)

/** The address of an order until its user chooses another: the order's own, or else the user's usual one. */
export async function addressOf(order: PrintOrder): Promise<OrderAddress | null> {
  const { city, receiver: name, phone, province, district, address: detail } = order
  // The server keeps this one with the order, without an id.
  if (city) return { id: 0, name, phone, province, city, district, detail }
  const usual = await api.address.getDefault()
  return usual.msg === 1 ? usual.data : null
}

/** The fields of an order that its payment repeats, with the chosen address. */
export const orderedOf = (order: PrintOrder, address: OrderAddress | null) => {
  const { id: orderId, quantity, invoiceType, invoiceTitle, invoiceNumber, remark } = order
  return { orderId, quantity, invoiceType, invoiceTitle, invoiceNumber, remark, addressId: address?.id ?? 0 }
}

/** The user is asked when the ordered pages differ in number from those of the file. */
export async function agreesOnPages(ordered: number, inFile: number) {
  if (ordered === inFile) return true
  const question = `输入总页数「${ordered}页」不等于电子档「${inFile}页」,确定要继续吗?`
  return (await $prompt.modal(question)).confirm
}
