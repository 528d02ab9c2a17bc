import { refuse, type Call } from './operations'
import { mendOnce, tables } from './records'
import { saveFile } from './uploads'

/** Stands for a film of which nobody has a picture: not every phone can draw one. */
const ANY_FILM = '/images/app2/film.png'

/** The picture that came with a film. */
export async function filmCover(call: Call): Promise<string> {
  const cover = call.files[1]
  if (!cover) return ANY_FILM
  return cover.type === 'image/jpeg' ? saveFile(call, cover) : refuse('视频封面无效')
}

/** The picture of the sea that all films had. */
const SEA = '/images/sample/photo-sea-wide.png'

/** Replaces it in a record, wherever that has it beside a film which somebody sent. */
function uncover(value: unknown) {
  if (!value || typeof value !== 'object') return
  const fields = Object.entries(value)
  const hasFilm = fields.some(([, field]) => /^\/uploads\/\w+\.(mp4|mov|webm|bin)$/.test(String(field)))
  for (const [name, field] of fields)
    if (hasFilm && field === SEA) Object.assign(value, { [name]: ANY_FILM })
    else uncover(field)
}

mendOnce(
  'films: no picture of the sea',
  db => tables.flatMap(table => db(table).all).filter(row => JSON.stringify(row).includes(SEA)),
  uncover,
)
