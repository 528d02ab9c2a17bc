/** The copies that are ordered, lying on a table: as many books as sets, as thick as their pages. */
const r = (n: number) => Math.round(n * 10) / 10
const TABLE = 66
const FRONT = 82
const BACK = [15, -14] as const
interface Look {
  cloth: string
  lit: string
  deep: string
  /** Paper around the corners of a thread-bound book; none for a hardcover. */
  wrap: string
}
const looks: Record<'thread' | 'hard', Look> = {
  thread: { cloth: '#2f4a73', lit: '#5474a3', deep: '#203452', wrap: '#b5986a' },
  hard: { cloth: '#7c3026', lit: '#a3554a', deep: '#551f18', wrap: '' },
}

/** From the foot, its top seen from above. Stands on its lower left corner. */
function copy(x: number, y: number, w: number, t: number, c: Look, top: boolean) {
  const edge = r(Math.min(1.2, t * 0.2))
  const [bx, by] = BACK
  const along = (k: number) => `${r(x + w + bx * k)} ${r(y + by * k)}`
  const face =
    `<path d="M${r(x)} ${r(y - t)}h${w}v${r(t)}h${-w}Z" fill="#f6ebd0"/>` +
    (t > 5
      ? `<path d="M${r(x)} ${r(y - t * 0.66)}h${w}M${r(x)} ${r(y - t * 0.36)}h${w}" stroke="#d3bf97" stroke-width=".5"/>`
      : '') +
    (c.wrap ? `<path d="M${r(x + w - 6)} ${r(y - t)}h6v${r(t)}h-6Z" fill="${c.wrap}"/>` : '') +
    `<path d="M${r(x)} ${r(y - t + edge / 2)}h${w}M${r(x)} ${r(y - edge / 2)}h${w}" stroke="${c.cloth}" stroke-width="${edge}"/>` +
    (c.wrap
      ? `<path d="M${r(x + w - 6)} ${r(y - t)}v${r(t)}" stroke="#fffaf0" stroke-width=".8"/>`
      : `<path d="M${r(x + 0.7)} ${r(y - t)}v${r(t)}" stroke="${c.cloth}" stroke-width="1.4"/>`)
  const side =
    `<path d="M${along(0)}L${along(1)}v${r(-t)}L${r(x + w)} ${r(y - t)}Z" fill="${c.wrap ? '#cdb88d' : '#e0cfa9'}"/>` +
    (c.wrap
      ? [0.36, 0.66].map(k => `<path d="M${along(k)}v${r(-t)}" stroke="#fffaf0" stroke-width=".8"/>`).join('')
      : '') +
    `<path d="M${r(x + w)} ${r(y - t + edge / 2)}l${bx} ${by}M${r(x + w)} ${r(y - edge / 2)}l${bx} ${by}" stroke="${c.deep}" stroke-width="${edge}"/>`
  if (!top) return side + face
  const at = (u: number, v: number) => `${r(x + w * u + bx * v)} ${r(y - t + by * v)}`
  const sheet = (u1: number, u2: number, v1: number, v2: number) =>
    `M${at(u1, v1)}L${at(u1, v2)}L${at(u2, v2)}L${at(u2, v1)}Z`
  return (
    side +
    face +
    `<path d="${sheet(0, 1, 0, 1)}" fill="url(#pl-${c.wrap ? 'thread' : 'hard'})"/>` +
    (c.wrap
      ? `<path d="${sheet(0.09, 0.32, 0.24, 0.93)}" fill="#fbf3e0"/><path d="M${at(0.205, 0.84)}L${at(0.205, 0.36)}" stroke="#2a211b" stroke-width="2.6" stroke-dasharray="1.5 1.1"/><path d="M${at(0.87, 0)}L${at(0.87, 1)}M${at(0.87, 0.36)}L${at(1, 0.36)}M${at(0.87, 0.66)}L${at(1, 0.66)}" stroke="#fffaf0" stroke-width=".8"/>`
      : `<path d="${sheet(0.2, 0.9, 0.12, 0.88)}" fill="none" stroke="#e3bd76" stroke-width=".7"/>`)
  )
}

/** Up to 30 sets lie in fives, up to 60 in tens, more in twenties; six piles are the most that is drawn. */
export function piles(sets: number, sheets: number, binding: 'thread' | 'hard') {
  const c = looks[binding]
  const each = [5, 10].find(n => sets <= n * 6) ?? 20
  const count = Math.min(6, Math.ceil(sets / each))
  const t = Math.min(52 / each, 4.4 + sheets * 0.07)
  const pitch = Math.min(78, 306 / count)
  const w = r(Math.min(48, pitch - BACK[0] - 2))
  const left = (351 - pitch * (count - 1) - w - BACK[0]) / 2
  let body = ''
  for (let i = 0; i < count; i++) {
    const x = left + i * pitch
    const here = Math.min(each, sets - i * each)
    body += `<path d="M${r(x - 1)} ${FRONT + 1}h${w + 2}l34 -12v-6h-${w}Z" fill="#4a2a0c" opacity=".34" filter="url(#pl-soft)"/>`
    for (let k = 0; k < here; k++)
      body += copy(x + ((k * 7 + i * 3) % 5) * 0.4 - 0.8, FRONT - k * t, w, t, c, k === here - 1)
  }
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 351 92" width="351" height="92"><defs>
<linearGradient id="pl-wall" x2="0" y2="1"><stop stop-color="#fff"/><stop offset="1" stop-color="#f8eddb"/></linearGradient><linearGradient id="pl-wood" x2="0" y2="1"><stop stop-color="#e9cda3"/><stop offset="1" stop-color="#dcb988"/></linearGradient>
${Object.entries(looks)
  .map(
    ([k, v]) =>
      `<linearGradient id="pl-${k}" x2="1" y2="1"><stop stop-color="${v.lit}"/><stop offset="1" stop-color="${v.cloth}"/></linearGradient>`,
  )
  .join('')}
<filter id="pl-soft" x="-20%" y="-40%" width="140%" height="180%"><feGaussianBlur stdDeviation="2.2"/></filter></defs>
<path d="M0 0h351v${TABLE}H0Z" fill="url(#pl-wall)"/><path d="M0 ${TABLE}h351v${92 - TABLE}H0Z" fill="url(#pl-wood)"/><path d="M0 ${TABLE + 0.5}h351" stroke="#fff6e2" opacity=".8"/>
<path d="M30 ${TABLE}h58l30 26H52ZM98 ${TABLE}h58l34 26H126Z" fill="#fff6dc" opacity=".5" filter="url(#pl-soft)"/>${body}</svg>`
}

/** A drawing as the address of a picture. */
export const asPicture = (svg: string) => `data:image/svg+xml,${encodeURIComponent(svg)}`

/** Small drawings that say what is counted: pages in ink, pages in colour, a whole set. */
const small = (body: string) =>
  asPicture(
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 44 44" width="44" height="44">${body}</svg>`,
  )
const leaf = (body: string) =>
  `<path d="M8.5 4.500h27.500v36h-27.500Z" fill="#dfcda7"/><path d="M7 3h27.500v36H7Z" fill="#fdf7e8"/><path d="M7 3h27.500v36H7Z" fill="none" stroke="#d9c59c" stroke-width=".8"/>${body}`
const frame = '<path d="M9.8 6h21.900v30H9.800Z" fill="none" stroke="#3a3029" stroke-width="1.1"/>'

export const inkPage = small(
  leaf(
    frame +
      '<path d="M20.8 8.500v5M15.5 17v4.500M20.8 17v4.500M26 17v4.5" stroke="#2a211b" stroke-width="2.6"/><path d="M20.8 13.500v3.500M15.5 16.800v-1.500H26v1.5" fill="none" stroke="#2a211b" stroke-width=".7"/>' +
      '<path d="M10 24.500h21.7" stroke="#3a3029" stroke-width=".7"/><path d="M28.8 26.500v7.500M25.6 26.500v7.500M22.4 26.500v5M19.2 26.500v7.500M16 26.500v7.500M12.8 26.500v4" stroke="#6b5d50" stroke-width="1.5"/>',
  ),
)

export const colourPage = small(
  leaf(
    '<path d="M9.8 6h21.900v21H9.800Z" fill="#cfdfe0"/><circle cx="26.8" cy="10.8" r="2.5" fill="#ee8b45"/>' +
      '<path d="M9.8 21c4-7 7-8 10.5-3 3-3 7.5-3.5 11.4 1v8H9.800Z" fill="#7fa190"/><path d="M9.8 24c5-3.5 14-3.5 21.9-.5V27H9.800Z" fill="#4f7a68"/>' +
      '<path d="M15.2 18.200h9.600l1.8 2.500H13.400ZM14.8 20.700h10.400v4.800H14.800Z" fill="#b5452c"/><path d="M18.6 21.800h2.800v3.700h-2.800Z" fill="#ffe2a6"/><path d="M12.8 18.900q4 .4 5-1.600h4.400q1 2 5 1.6" fill="none" stroke="#7c3026" stroke-width="1.2"/>' +
      '<path d="M12.5 31h16.500M15.5 34.500h10.5" stroke="#6b5d50" stroke-width="1.5"/>',
  ),
)

/** One set. */
export const wholeBook = small(
  '<path d="M10 5h27v36H10Z" fill="#cdb98f"/><path d="M8 3h27v36.500H8Z" fill="#2f4a73"/><path d="M31.5 3v36.500M31.5 9.500H35M31.5 17h3.500M31.5 25.500h3.500M31.5 33h3.5" fill="none" stroke="#f2ead8" stroke-width="1"/><path d="M11 6.500h7.500v22H11Z" fill="#fbf3e0"/><path d="M14.750 9v3.200M14.750 13.600v3.200M14.750 18.200v3.200M14.750 22.800v3.2" stroke="#2a211b" stroke-width="2.8"/>',
)
