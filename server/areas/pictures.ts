import type { Operations } from '../base/operations'
import { pictureAt } from '../images'

export default {
  'GET /images/:path*': ({ text }) => {
    const { type, content } = pictureAt(text('path'))
    return new Response(content, { headers: { 'Content-Type': type, 'Cache-Control': 'max-age=86400' } })
  },
} satisfies Operations<object, 'GET /images/:path*'>
