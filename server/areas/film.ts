import { basename } from 'node:path'
import type { Operations } from '../base/operations'
import { giveContent } from '../base/uploads'
import { secondsOf } from './clan/activity/duration'

const files = import.meta.glob<string>('../sample/films/*.webm', {
  eager: true,
  query: '?inline',
  import: 'default',
})
const films = new Map(
  Object.entries(files).map(([path, data]) => [basename(path), Buffer.from(data.split(',')[1]!, 'base64')]),
)

const FOLDER = '/uploads/sample/'

/** The address of a film of a few seconds, by its name among `sample/films`. */
export const filmPath = (name: string) => `${FOLDER}${name}.webm`
export const isFilm = (path: string) => path.startsWith(FOLDER)

/** Such a film as records name it. */
export const filmOf = (origin: string, name: string) => ({
  path: origin + filmPath(name),
  duration: Math.round(secondsOf(films.get(`${name}.webm`)!)),
})

export default {
  'GET /uploads/sample/:name': call => {
    const film = films.get(call.text('name'))
    return film ? giveContent(call, film, 'webm') : new Response('not found', { status: 404 })
  },
} satisfies Operations<object, 'GET /uploads/sample/:name'>
