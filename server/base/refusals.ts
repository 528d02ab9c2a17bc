import type { ApiRefusal } from '@/types/common'

/** Ends an operation with a text for the user. */
export class Refusal extends Error {
  constructor(
    message: string,
    readonly msg: ApiRefusal['msg'] = 0,
    readonly projectId?: number,
  ) {
    super(message)
  }
}

export function refuse(text: string, msg?: Refusal['msg']): never {
  throw new Refusal(text, msg)
}

/** Refuses what cannot be stored now, as on a full disk. */
export const notSaved = (): never => refuse('暂时无法保存，请稍后再试')
