import { placeholder, portrait } from './people'
import { book, circle, escapeText, label, lines, logo, path, pick, rect, svg, tone, tree } from './shapes'

const { brand, strong, seal, ink, line, paper, cream, card } = tone

/** A line icon on a square of 64. */
const icon = (body: string, colour = strong, width = 4) => svg(64, 64, lines(colour, width, body))

/** An icon on a coloured ground, as the tools of the user's own page have. */
const tile = (ground: string, body: string) =>
  svg(64, 64, rect(2, 2, 60, 60, ground, 18) + lines('#fff', 4, body))

/** Soft ground with the family tree growing into it. */
const backdrop = (w: number, h: number, from: string, to: string, sign = '#ffffff55') =>
  svg(
    w,
    h,
    `<linearGradient id="b" x1="1" x2="0" y2="1"><stop stop-color="${from}"/><stop offset="1" stop-color="${to}"/></linearGradient>` +
      `<linearGradient id="f" x2="0" y2="1"><stop offset=".45" stop-color="${to}" stop-opacity="0"/><stop offset="1" stop-color="${to}"/></linearGradient>` +
      rect(0, 0, w, h, 'url(#b)') +
      tree(w * 0.52, h * 0.04, w * 0.52, sign) +
      rect(0, 0, w, h, 'url(#f)'),
    ' preserveAspectRatio="xMidYMin slice"',
  )

const phone = '<rect x="19" y="8" width="26" height="48" rx="5"/><path d="M29 48h6"/>'
const lock =
  '<rect x="14" y="28" width="36" height="26" rx="5"/><path d="M22 28v-7a10 10 0 0 1 20 0v7M32 38v6"/>'
const message = '<path d="M10 14h44v30H30L18 54V44h-8Z"/><path d="M20 25h24M20 34h14"/>'
const receiver =
  '<path d="M20 10l8 12-6 6c3 7 7 11 14 14l6-6 12 8c0 8-5 11-10 10C27 51 13 37 10 20c-1-5 2-10 10-10Z"/>'
const check = '<path d="m20 33 9 9 16-19"/>'

const badge = (n: number) => {
  const metal = pick(
    ['#c9a27c', '#b7aea2', '#d2a13c', '#c98650', '#8fa3b8', '#b08bc0', '#d8673c', '#b8301f'],
    n - 1,
  )
  return svg(
    96,
    96,
    path('M48 4 62 14l17 1 3 17 10 14-8 15 1 17-17 5-14 11-16-7-17 2-5-17L6 60l6-16-3-17 16-6L34 7Z', metal) +
      circle(48, 49, 28, '#fff8ec') +
      label(48, 60, 30, metal, String(n), 'font-weight="700"'),
  )
}

const format = (columns: string) =>
  svg(220, 300, rect(0, 0, 220, 300, paper, 6, `stroke="${line}"`) + lines('#8a7355', 2, columns))

const strip = (side: 'l' | 'm' | 'r') =>
  svg(
    50,
    64,
    side === 'm'
      ? rect(0, 0, 50, 64, '#ffe6bd')
      : path(side === 'l' ? 'M50 0H14Q0 32 14 64h36Z' : 'M0 0h36q14 32 0 64H0Z', '#ffe6bd'),
    ' preserveAspectRatio="none"',
  )

const form = (title: string, stamp = '') =>
  svg(
    206,
    266,
    rect(8, 10, 190, 248, card, 10, `stroke="${line}" stroke-width="2"`) +
      rect(8, 10, 190, 50, brand, 10) +
      label(103, 43, 22, '#fff', title) +
      lines(line, 3, '<path d="M30 88h146M30 118h146M30 148h100M30 178h146"/>') +
      circle(44, 88, 5, brand) +
      circle(44, 118, 5, brand) +
      stamp,
  )

const memorial = (tall: boolean, ground: string, figure: string) =>
  svg(
    300,
    tall ? 600 : 200,
    rect(0, 0, 300, tall ? 600 : 200, ground, 8) +
      circle(150, tall ? 190 : 78, 42, figure) +
      path(tall ? 'M84 330q0-70 66-70t66 70Z' : 'M94 190q0-62 56-62t56 62Z', figure) +
      (tall ? lines('#ffffffaa', 4, '<path d="M60 400h180M60 440h180M60 480h120"/>') : ''),
  )

/** A code that only looks like one: this server has no customer service to scan. */
function qrcode() {
  const cells: string[] = []
  for (let y = 0; y < 25; y++)
    for (let x = 0; x < 25; x++) {
      const corner = (x < 8 && y < 8) || (x > 16 && y < 8) || (x < 8 && y > 16)
      if (!corner && (x * 7 + y * 13 + x * y * 3) % 5 < 2) cells.push(`M${x * 8 + 10} ${y * 8 + 10}h8v8h-8Z`)
    }
  const finder = (x: number, y: number) =>
    rect(x, y, 56, 56, ink) + rect(x + 8, y + 8, 40, 40, card) + rect(x + 16, y + 16, 24, 24, ink)
  return svg(
    220,
    220,
    rect(0, 0, 220, 220, card) +
      path(cells.join(''), ink) +
      finder(10, 10) +
      finder(154, 10) +
      finder(10, 154),
  )
}

/** A sign in a circle, as the ways to share have. */
const sign = (colour: string, body: string) =>
  svg(64, 64, circle(32, 32, 31, colour) + lines('#fff', 3.6, body))

/** Pictures by their path, without "/images/" and the ending. */
export const named: Record<string, () => string> = {
  'app2/login_bg': () => backdrop(750, 900, '#ffd9a8', '#f7f5f2'),
  'app2/login_logo': () =>
    svg(220, 220, logo(45, 20, 130) + label(110, 200, 34, ink, 'Qarvel', 'font-weight="700"')),
  'app2/login_iphone': () => icon(phone, '#c98a4a'),
  'app2/login_pw': () => icon(lock, '#c98a4a'),
  'app2/login_sms': () => icon(message, '#c98a4a'),
  'app2/download_logo': () => svg(64, 64, logo(0, 0, 64)),
  'app2/qrcode': qrcode,
  'app2/icon_phone2': () =>
    svg(
      240,
      240,
      circle(120, 120, 92, '#fff0e0') +
        circle(120, 120, 66, 'url(#g)') +
        `<g transform="translate(56 56) scale(2)">${lines('#fff', 5, check)}</g>`,
    ),
  'app2/icon_weixinzhifu': () =>
    svg(
      64,
      64,
      rect(0, 0, 64, 64, '#2aae67', 16) +
        path(
          'M32 14c12 0 20 7 20 16s-8 16-20 16c-3 0-5 0-8-1l-8 5 2-8c-4-3-6-7-6-12 0-9 8-16 20-16Z',
          '#fff',
        ) +
        lines('#2aae67', 4, '<path d="m23 31 6 6 13-13"/>'),
    ),
  'app2/icon_zhifubaozhifu': () =>
    svg(
      64,
      64,
      rect(0, 0, 64, 64, '#2f86e0', 16) +
        lines('#fff', 5, '<rect x="14" y="20" width="36" height="26" rx="5"/><path d="M14 30h36"/>'),
    ),
  'app2/icon_date_birth': () =>
    icon(
      '<path d="M32 52V28M32 36c-12 0-16-8-16-16 10 0 16 6 16 16Zm0-4c0-9 6-16 16-16 0 9-6 16-16 16Z"/>',
      '#6f9a57',
    ),
  'app2/icon_date_death': () =>
    icon('<path d="M32 54V30M24 54h16M32 30c-7-5-7-12 0-20 7 8 7 15 0 20Z"/>', '#8b8178'),
  'app2/icon_date_defalut': () =>
    icon(
      '<rect x="10" y="14" width="44" height="40" rx="6"/><path d="M10 26h44M22 8v10M42 8v10"/>',
      '#c98a4a',
    ),
  'app2/index_swiper_bg': () =>
    svg(
      550,
      740,
      `<linearGradient id="p" x2="0" y2="1"><stop stop-color="#fff4e2"/><stop offset="1" stop-color="#f6e2c2"/></linearGradient>` +
        rect(0, 0, 550, 740, card, 24) +
        path('M0 24A24 24 0 0 1 24 0h502a24 24 0 0 1 24 24v476H0Z', 'url(#p)') +
        tree(300, 230, 300, '#eac994'),
      ' preserveAspectRatio="none"',
    ),
  'app2/photo_long': () =>
    svg(
      200,
      280,
      rect(0, 0, 200, 280, '#efe9df') +
        circle(100, 112, 38, '#cdbfa9') +
        path('M30 280c0-66 30-92 70-92s70 26 70 92Z', '#cdbfa9'),
    ),
  'app2/photo_party': () => placeholder('#fbe9d3', '#e8b983'),
  'app2/up-img': () =>
    svg(
      200,
      200,
      rect(2, 2, 196, 196, cream, 12, `stroke="${line}" stroke-width="3" stroke-dasharray="9 8"`) +
        lines('#c9a877', 7, '<path d="M100 68v64M68 100h64"/>'),
    ),
  'app2/xingshi_bg': () =>
    svg(
      100,
      100,
      rect(0, 0, 100, 100, '#b5543a') + circle(50, 50, 40, 'none', 'stroke="#ffffff55" stroke-width="2"'),
    ),
  'app2/scan_banner': () =>
    svg(
      690,
      400,
      rect(0, 0, 690, 400, '#fff0dc', 24) +
        lines(
          '#c98a4a',
          7,
          '<rect x="215" y="96" width="260" height="170" rx="12"/><path d="M300 306h90M345 266v40"/>',
        ) +
        `<g transform="translate(300 132) scale(1.5)">${lines(strong, 5, check)}</g>`,
    ),
  'app2/share-cover': () => svg(500, 400, backdropBody(500, 400) + book(186, 100, 128)),
  'app2/share_clan': () =>
    svg(
      500,
      400,
      backdropBody(500, 400) +
        book(90, 100, 128, '#7b2a22') +
        label(350, 190, 38, seal, '一起修谱') +
        label(350, 240, 24, '#8a5a34', '邀您同编族谱'),
    ),

  'app2/clan/home_top_bg_1': () => backdrop(750, 420, '#ffd9a8', '#f7f5f2'),
  'app2/clan/home_top_bg_2': () => backdrop(750, 420, '#f9d9c4', '#f7f5f2'),
  'app2/clan/clan_create_family_top_bg': () => backdrop(750, 420, '#ffcf96', '#f7f5f2'),
  'app2/clan/home_add_family_btn': () =>
    svg(540, 100, rect(4, 2, 532, 92, 'url(#g)', 46) + rect(4, 2, 532, 46, '#ffffff22', 46)),
  'app2/clan/home_add_family_guide': () =>
    svg(
      272,
      278,
      rect(10, 20, 250, 110, card, 20, `stroke="${brand}" stroke-width="3"`) +
        path('m150 130 20 34 22-34Z', card, `stroke="${brand}" stroke-width="3"`) +
        rect(152, 124, 38, 10, card) +
        label(135, 68, 26, ink, '还没有家谱？') +
        label(135, 104, 26, strong, '点这里创建') +
        `<g>${lines(strong, 6, '<path d="M180 180v44m-14-16 14 18 14-18"/>')}<animateTransform attributeName="transform" type="translate" values="0 0;0 14;0 0" dur="1.2s" repeatCount="indefinite"/></g>`,
    ),
  'app2/clan/caidingbiaodan': () => form('采丁表单'),
  'app2/clan/collect_end_img': () =>
    form(
      '采丁表单',
      `<g transform="rotate(-14 140 190)" opacity=".8">${rect(88, 166, 104, 44, 'none', 6, `stroke="${seal}" stroke-width="4"`)}${label(140, 197, 26, seal, '已结束')}</g>`,
    ),

  'app2/cover/type1-1': () => svg(300, 400, rect(0, 0, 300, 400, cream) + book(46, 44, 210)),
  'app2/cover/type101-1': () =>
    svg(
      300,
      400,
      rect(0, 0, 300, 400, cream) +
        rect(46, 44, 210, 300, '#7b2a22', 8) +
        rect(46, 44, 22, 300, '#5c1d17', 6) +
        rect(110, 96, 96, 150, 'none', 0, 'stroke="#d8b35e" stroke-width="4"') +
        label(158, 160, 34, '#d8b35e', '族') +
        label(158, 212, 34, '#d8b35e', '谱'),
    ),
  'app2/cover/inner-list-1': () =>
    svg(
      300,
      400,
      rect(20, 20, 260, 360, paper, 4, `stroke="${line}"`) +
        rect(44, 44, 212, 312, 'none', 0, 'stroke="#8a6a42" stroke-width="4"') +
        label(150, 190, 44, ink, '族') +
        label(150, 250, 44, ink, '谱'),
    ),
  'app2/cover/inner-list-2': () =>
    svg(
      300,
      400,
      rect(20, 20, 260, 360, paper, 4, `stroke="${line}"`) +
        lines(
          '#b5543a',
          5,
          '<path d="M70 340c-30-90 40-80 30-150S60 100 110 70s70 20 40 40 40 60 60 20 10-70-20-70M230 340c30-90-40-80-30-150"/>',
        ) +
        label(150, 290, 40, ink, '族谱'),
    ),
  'app2/print/format-1': () =>
    format(
      '<path d="M110 40v30M50 100V70h120v30M50 100v40M170 100v40M30 180v-40h40v40M150 180v-40h40v40M30 220h160M30 250h120"/>',
    ),
  'app2/print/format-3': () =>
    format(
      '<path d="M180 40v220M150 40v180M120 40v220M90 40v140M60 40v220M30 40v160" stroke-dasharray="10 6"/>',
    ),
  'app2/print/format-5': () =>
    format(
      '<path d="M110 36v24M80 84h60M110 60v24M60 132h100M80 84v48M140 84v48M40 180h140M60 132v48M160 132v48M30 230h160M40 180v50M180 180v50"/>',
    ),
  'app2/print/format-8': () =>
    format('<path d="M30 50h160M30 80h160M30 110h110M30 160h70M30 190h70M120 150h70v60h-70ZM30 240h160"/>'),
  'app2/print/format-9': () =>
    format(
      '<path d="M20 90h180M20 150h180M20 210h180M180 36v38M130 106v30M180 106v30M80 166v30M130 166v30M180 166v30M40 226v30M80 226v30M130 226v30M180 226v30"/>',
    ),
  'app2/print/icons/img_gaoqing': () =>
    svg(
      96,
      96,
      path('M18 6h42l20 20v64H18Z', card, `stroke="${line}" stroke-width="3"`) +
        path('M60 6v20h20', '#f3e6d0', `stroke="${line}" stroke-width="3"`) +
        rect(10, 50, 58, 28, '#e0563a', 6) +
        label(39, 71, 20, '#fff', 'PDF', 'font-weight="700"'),
    ),

  'app2/find/icon_phone': () => icon(receiver, '#ffffff', 5),
  'app2/find/kefu_bg': () => backdrop(660, 323, '#ff9a3c', '#ffc98a', '#ffffff33'),
  'app2/icon/h-icon-shangcheng-colours': () =>
    tile('#f0835a', '<path d="M14 20h36l-4 24H18ZM24 20a8 8 0 0 1 16 0"/>'),
  'app2/icon/h-icon-dianji': () =>
    tile('#8a6a4a', '<path d="M32 20c-5-4-12-5-18-4v28c6-1 13 0 18 4 5-4 12-5 18-4V16c-6-1-13 0-18 4v28"/>'),
  'app2/icon/h-icon-dizhi-colours': () =>
    tile(
      '#5b8fc4',
      '<path d="M32 52C20 40 16 34 16 27a16 16 0 0 1 32 0c0 7-4 13-16 25Z"/><circle cx="32" cy="27" r="5"/>',
    ),
  'app2/icon/h-icon-renwu': () =>
    tile('#e0a13c', '<rect x="15" y="16" width="34" height="34" rx="5"/><path d="m23 33 7 7 12-13"/>'),
  'app2/icon/h-icon-gerenxinxi-colours': () =>
    tile('#6f9a6a', '<circle cx="32" cy="25" r="8"/><path d="M16 48c2-9 8-13 16-13s14 4 16 13"/>'),
  'app2/icon/h-icon-set-colours': () =>
    tile(
      '#8f86a8',
      '<circle cx="32" cy="32" r="6"/><path d="M32 14v6M32 44v6M14 32h6M44 32h6M19 19l5 5M40 40l5 5M45 19l-5 5M24 40l-5 5"/>',
    ),

  'app2/mine/about_logo': () => svg(160, 160, logo(10, 10, 140)),
  'app2/mine/my_top_bg': () => backdrop(750, 360, '#ffcf96', '#fdeedb'),
  'app2/mine/basic_info_top_bg': () => backdrop(750, 460, '#b5714a', '#7a4a2a', '#ffffff22'),
  'app2/mine/version_bg': () => backdrop(750, 900, '#ffb766', '#f08526', '#ffffff33'),
  'app2/mine/dengji_title_bg_l': () => strip('l'),
  'app2/mine/dengji_title_bg_m': () => strip('m'),
  'app2/mine/dengji_title_bg_r': () => strip('r'),
  'app2/mine/hongbao': () =>
    svg(
      64,
      64,
      rect(12, 6, 40, 52, '#ffd24d', 6) +
        path('M12 20q20 16 40 0V12a6 6 0 0 0-6-6H18a6 6 0 0 0-6 6Z', '#ffe79a') +
        circle(32, 28, 7, '#e0442a'),
    ),
  'app2/mine/icon_gaihaoma': () =>
    svg(
      140,
      140,
      circle(70, 70, 66, '#fff0e0') +
        `<g transform="translate(28 28) scale(1.3)">${lines(strong, 4, phone)}</g>`,
    ),
  'app2/mine/icon_mima': () =>
    svg(
      140,
      140,
      circle(70, 70, 66, '#fff0e0') +
        `<g transform="translate(28 26) scale(1.3)">${lines(strong, 4, lock)}</g>`,
    ),
  'app2/mine/loading': () =>
    svg(
      64,
      64,
      lines('#e9dfd0', 7, '<circle cx="32" cy="32" r="24"/>') +
        lines(strong, 7, '<path d="M32 8a24 24 0 0 1 24 24"/>'),
    ),

  'app2/xungen/book_bg': () =>
    svg(
      328,
      424,
      rect(0, 0, 328, 424, '#2f4a73', 10) +
        rect(296, 0, 32, 424, '#1c2f50', 8) +
        rect(36, 40, 96, 250, paper, 4),
    ),

  'app2/sacrifice/img_chouxiang': () => memorial(false, '#dfe7ea', '#8fa3ad'),
  'app2/sacrifice/img_chouxiang_full': () => memorial(true, '#dfe7ea', '#8fa3ad'),
  'app2/sacrifice/img_xiandai1': () => memorial(false, '#f1e2cf', '#b08a63'),
  'app2/sacrifice/img_xiandai1_full': () => memorial(true, '#f1e2cf', '#b08a63'),
  'app2/sacrifice/img_xiandai2': () => memorial(false, '#e3e9dc', '#84986f'),
  'app2/sacrifice/img_xiandai2_full': () => memorial(true, '#e3e9dc', '#84986f'),

  'app2/share/icon_weixinhaoyou': () =>
    sign('#4cb86b', '<path d="M14 20h36v24H32l-9 8v-8h-9Z"/><path d="M24 32h.1M32 32h.1M40 32h.1"/>'),
  'app2/share/icon_pengyouquan': () =>
    sign('#e9a13b', '<circle cx="32" cy="32" r="17" stroke-dasharray="8 7"/><circle cx="32" cy="32" r="5"/>'),
  'app2/share/icon_xiaochengxu': () =>
    sign('#7a86d8', '<path d="M17 17h12v12H17ZM35 17h12v12H35ZM17 35h12v12H17ZM35 35h12v12H35Z"/>'),
  'app2/share/icon_qq': () =>
    sign(
      '#4b9be0',
      '<circle cx="24" cy="25" r="6"/><circle cx="42" cy="27" r="5"/><path d="M12 46c1-8 6-12 12-12s11 4 12 12M39 37c6-1 12 2 13 9"/>',
    ),
  'app2/share/icon_weibo': () =>
    sign('#e2573f', '<path d="M14 27v10h8l16 10V17L22 27ZM45 25q5 7 0 14M50 19q10 13 0 26"/>'),

  'default/photo-round': () => placeholder(),
  'app2/people/woman-1': () => portrait('f', 1),
  'app2/people/man-1': () => portrait('m', 1),
}

function backdropBody(w: number, h: number) {
  return rect(0, 0, w, h, '#fdeedb') + tree(w * 0.45, -h * 0.1, w * 0.6, '#f6d3a3')
}

for (let n = 1; n <= 8; n++) named[`app2/mine/level-${n}`] = () => badge(n)

/** What nobody drew: quiet, in the app's own tones, with a word of its path where that helps. */
export function neutral(path: string) {
  if (/photo|avatar|head|people/.test(path)) return placeholder()
  if (/bg|banner|cover/.test(path)) return backdrop(750, 420, '#f9e3c6', '#f7f5f2')
  if (/icon/.test(path))
    return icon('<circle cx="32" cy="32" r="20"/><path d="M32 24v16M24 32h16"/>', '#c9b595')
  return svg(
    320,
    240,
    `<title>${escapeText(path)}</title>` + rect(0, 0, 320, 240, '#f4ecdf') + tree(96, 50, 128, '#e2cfae'),
  )
}
