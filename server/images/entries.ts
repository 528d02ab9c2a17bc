/*
 * Draws five small pictures of 54 by 54, each a fixed string of shapes made once when the module
 * loads. `entries` holds functions that wrap such a string in an SVG when called. In each string
 * the soft shadow comes first and the details last, since later shapes cover earlier ones.
 */
import { svg } from './shapes'

/** The entries of the discover page: small goods under the same light as the shop's. */

const shade = (x: number, y: number, rx: number) =>
  `<ellipse cx="${x}" cy="${y}" rx="${rx}" ry="2.2" fill="#5a3a1c" opacity=".18"/>`
/**
 * Shared by the two pictures that carry a character. The middle anchor makes x the centre of the
 * text: 26 is the middle of a sheet that starts at 14 and is 24 wide.
 */
const serif = 'font-family="Noto Serif CJK SC, Songti SC, serif" font-weight="700" text-anchor="middle"'

/**
 * The darker panel on the right and the pale strip on top lie over the plain body and give it
 * depth, with light from the upper left.
 */
const bag = `${shade(28, 43.5, 14)}<path d="M20.500 21v-4.500a6.500 6.500 0 0 1 13 0V21" fill="none" stroke="#a9571f" stroke-width="2.200" stroke-linecap="round"/><path d="M15 19.500h24l2.300 21.500a2 2 0 0 1-2 2.200H14.700a2 2 0 0 1-2-2.200Z" fill="#ee8a3e"/><path d="M33.500 19.500H39l2.300 21.500a2 2 0 0 1-2 2.200h-4.800Z" fill="#cf6a22"/><path d="M15 19.500h24l.3 2.600H14.700Z" fill="#ffb476"/><rect x="19.500" y="27" width="9.500" height="9.500" rx="1.500" fill="#fff3df"/><path d="M21.800 33.800v-2.600l2.500-2 2.400 2v2.600Z" fill="#cf6a22"/>`

/**
 * The tilted volume comes first so that the upright one hides most of it.
 */
const books = `${shade(28, 43.5, 14)}<g transform="rotate(9 30 28)"><rect x="21" y="13" width="20" height="28" rx="1" fill="#a2533f"/><path d="M41 13.500l1.600-.8v27.800l-1.600.5Z" fill="#ecdcbc"/></g><rect x="13" y="14" width="21" height="29" rx="1" fill="#3d5d8c"/><path d="M34 14.300l1.800-.9v28.600l-1.800.9Z" fill="#f0e2c4"/><path d="M31 14v29M31 17h3M31 24.500h3M31 32.500h3M31 40h3" stroke="#c4d0e0" stroke-width=".9"/><rect x="15.500" y="16.500" width="6" height="18" fill="#fbf4e4"/><path d="M18.500 19v2.200M18.500 23v2.200M18.500 27v2.200" stroke="#4a3828" stroke-width="2"/><path d="M13 14h21v1H13Z" fill="#fff" opacity=".3"/>`

/**
 * The legs start at y = 36, above the lower edge of the board at 37.5, so the board covers where
 * they join.
 */
const board = `${shade(27, 44, 14)}<path d="M18 36l-3.500 8M36 36l3.500 8" stroke="#8f6338" stroke-width="2.200" stroke-linecap="round"/><rect x="10.500" y="13" width="33" height="24.500" rx="2" fill="#c08d55"/><rect x="10.500" y="13" width="33" height="1.600" rx=".8" fill="#e3b982"/><rect x="13" y="15.500" width="28" height="19.500" rx="1" fill="#4f7360"/><path d="M13 35l28-19.500V34a1 1 0 0 1-1 1Z" fill="#000" opacity=".08"/><path d="M23.800 20.400v9.800l8.200-4.900Z" fill="#fff6e2" stroke="#fff6e2" stroke-width="1.500" stroke-linejoin="round"/><rect x="17" y="36" width="8" height="2" rx="1" fill="#fff6e2"/>`

/**
 * A darker sheet, set 1 to the right and 2 down, shows from behind as the thickness of the block.
 */
const almanac = `${shade(28, 44, 13)}<path d="M15 17h24v24.500a2 2 0 0 1-2 2H17a2 2 0 0 1-2-2Z" fill="#e6d5b4"/><path d="M14 15h24v25.500a2 2 0 0 1-2 2H16a2 2 0 0 1-2-2Z" fill="#fbf2de"/><path d="M14 13a2 2 0 0 1 2-2h20a2 2 0 0 1 2 2v7H14Z" fill="#b2523a"/><path d="M14 13a2 2 0 0 1 2-2h20a2 2 0 0 1 2 2v.4H14Z" fill="#d98a6c"/><circle cx="20" cy="15.600" r="1.400" fill="#fbf2de"/><circle cx="32" cy="15.600" r="1.400" fill="#fbf2de"/><text x="26" y="37.500" font-size="17" fill="#8a3a26" ${serif}>宜</text>`

/**
 * The brush is drawn upright and then turned 28 degrees around (38, 26), so its parts can be
 * changed with straight coordinates.
 */
const naming = `${shade(27, 44, 13)}<rect x="13" y="11" width="20" height="32" rx="1.500" fill="#f7e7c8"/><rect x="15" y="13" width="16" height="28" fill="none" stroke="#d3ad6c" stroke-width=".8"/><text x="23" y="30" font-size="14" fill="#3a2a1e" ${serif}>名</text><g transform="rotate(28 38 26)"><rect x="36.200" y="9" width="4" height="22" rx="1" fill="#a97443"/><rect x="36.200" y="9" width="1.500" height="22" rx=".7" fill="#d6a673"/><rect x="35.800" y="30" width="4.800" height="4" rx=".6" fill="#f0dcb4"/><path d="M35.800 34h4.800c.4 5-1.400 7-2.400 10-1-3-2.800-5-2.400-10Z" fill="#3a2c25"/><path d="M38.200 9q-.5-4 3-3.600" fill="none" stroke="#f58a2e" stroke-width="1.400" stroke-linecap="round"/></g>`

/**
 * Two steps: the first call fixes the body, the second makes the SVG.
 */
const tile = (body: string) => () => svg(54, 54, body)
export const entries = {
  shangcheng: tile(bag),
  dianji: tile(books),
  ketang: tile(board),
  huangli: tile(almanac),
  qiming: tile(naming),
}
