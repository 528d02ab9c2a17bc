import type { Operations } from '../base/operations'
import { giveContent } from '../base/uploads'
import river from '../sample/river.webm?inline'

/** A few seconds of a boat at dawn, for every sample that has a video. */
export const SAMPLE_FILM = '/uploads/sample/river.webm'

const film = Buffer.from(river.split(',')[1]!, 'base64')

export default {
  'GET /uploads/sample/river.webm': call => giveContent(call, film, 'webm'),
} satisfies Operations<object, 'GET /uploads/sample/river.webm'>
