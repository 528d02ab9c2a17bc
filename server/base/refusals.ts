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

/** The result of `read`, or nothing where it refuses: lists leave out a record that the caller may no longer see. */
export function unlessRefused<T>(read: () => T): T | undefined {
  try {
    return read()
  } catch (error) {
    if (error instanceof Refusal) return undefined
    throw error
  }
}
