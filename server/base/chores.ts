import type { Database } from './records'

const chores: ((db: Database) => void)[] = []

/** Areas say here what goes as time goes by. It is done every hour, while all calls wait. */
export const addChore = (chore: (db: Database) => void) => void chores.push(chore)

export const doChores = (db: Database) => chores.forEach(chore => chore(db))
