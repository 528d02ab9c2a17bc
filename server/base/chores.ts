import type { Database } from './records'

const chores: ((db: Database) => void)[] = []

/** Areas say here what goes as time goes by. It is done every hour, while all calls wait. */
export const addChore = (chore: (db: Database) => void) => void chores.push(chore)

/** One that fails keeps no other from being done. */
export function doChores(db: Database, log: (line: string) => void) {
  for (const chore of chores)
    try {
      chore(db)
    } catch (error) {
      log(`a chore: ${error instanceof Error ? error.stack : error}`)
    }
}
