import type { Operations } from '../base/operations'
import { drawPicture } from '../images'

export default {
  'GET /images/:path*': ({ text }) =>
    new Response(drawPicture(text('path')), {
      headers: { 'Content-Type': 'image/svg+xml; charset=utf-8', 'Cache-Control': 'max-age=86400' },
    }),
} satisfies Operations<object, 'GET /images/:path*'>
