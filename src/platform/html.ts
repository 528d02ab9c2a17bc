import DOMPurify from 'dompurify'

const addresses = ['href', 'src', 'poster']
const words = 'alt title width height align valign colspan rowspan style color size face controls'.split(' ')

const allowed = {
  ALLOWED_TAGS: (
    'a abbr b blockquote br code div em figcaption figure font h1 h2 h3 h4 h5 h6 hr i img li ol p pre s section small span ' +
    'strong sub sup table tbody td tfoot th thead tr u ul video audio source'
  ).split(' '),
  ALLOWED_ATTR: [...addresses, ...words],
  ALLOWED_URI_REGEXP: /^(https?:|tel:|mailto:|data:image\/(png|jpe?g|gif|webp);|\/(?!\/))/i,
  // Or they would be judged as addresses, and dropped.
  ADD_URI_SAFE_ATTR: words,
}

/** Styles that could lay a text over the page that shows it. */
const escaping = /position\s*:|z-index\s*:|url\s*\(|@import|expression/i

DOMPurify.addHook('afterSanitizeAttributes', node => {
  if (escaping.test(node.getAttribute('style') ?? '')) node.removeAttribute('style')
})

/** Text with markup from outside, reduced to what a text needs. */
export const cleanHtml = (html: string) => DOMPurify.sanitize(html, allowed)
