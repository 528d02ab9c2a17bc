// @vitest-environment node
import { expect, test, vi } from 'vitest'
import { addChore, doChores } from './chores'
import { mendOnce, openDatabase, table, type Row } from './records'

interface Note extends Row {
  text: string | null
}
const notes = table<Note>('notes', () => ['  a ', null, ' b'].map((text, i) => ({ id: i + 1, text })))
mendOnce(
  'notes: without gaps',
  db => db(notes).all,
  note => (note.text = note.text!.trim()),
)

test('one odd record or chore keeps no other from being mended or done', () => {
  const told = vi.spyOn(console, 'error').mockImplementation(() => {})
  const { db } = openDatabase()
  expect(db(notes).all.map(({ text }) => text)).toEqual(['a', null, 'b'])
  expect(told).toHaveBeenCalledOnce()

  const log = vi.fn()
  const last = vi.fn()
  addChore(() => {
    throw new Error('odd')
  })
  addChore(last)
  doChores(db, log)
  expect(last).toHaveBeenCalledOnce()
  expect(log).toHaveBeenCalledOnce()
})
