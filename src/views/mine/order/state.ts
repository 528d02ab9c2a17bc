import { PrintOrderStatus, type PrintOrder } from '@/types/book'

const states: Record<PrintOrder['status'], string | [waiting: string, sent: string]> = {
  [PrintOrderStatus.cancelled]: '已取消',
  [PrintOrderStatus.unpaid]: '待付款',
  [PrintOrderStatus.paid]: ['待发货', '已发货'],
  [PrintOrderStatus.completed]: '已完成',
}

/** How far an order for printed books is. Whether it was sent only counts once it is paid. */
export function stateOf({ status, expressStatus }: Pick<PrintOrder, 'status' | 'expressStatus'>) {
  const state = states[status]
  return Array.isArray(state) ? (state[expressStatus] ?? '') : (state ?? '')
}
