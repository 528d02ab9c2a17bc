import { forgetRowsWithAccount } from '../../base/closing'
import type { Call } from '../../base/operations'
import { table, type Row } from '../../base/records'
import { people } from '../../sample/people'

/** The memorials that users keep. */
export const favourites = table<Row & { userId: number; memorialId: number }>('memorialFavourites', () =>
  [11, 13, 21].map((memorialId, i) => ({ id: i + 1, userId: people.chenXiaolan.id, memorialId })),
)
forgetRowsWithAccount(favourites)

export const favouriteOf = ({ db, user }: Call, id: number) =>
  db(favourites).find(row => row.userId === user.id && row.memorialId === id)
