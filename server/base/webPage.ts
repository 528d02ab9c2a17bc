import frame from '../pages/frame.html?raw'

export const escapeHtml = (text: string) => text.replace(/[&<>"']/g, sign => `&#${sign.charCodeAt(0)};`)

/** A page of the product's web site. `body` is markup; its scripts find `query`, `ask` and `tell` ready. */
export const webPage = (title: string, body: string) =>
  new Response(
    frame.replace(/\{\{(title|body)\}\}/g, (_, name) => (name === 'title' ? escapeHtml(title) : body)),
    {
      headers: { 'Content-Type': 'text/html; charset=utf-8' },
    },
  )
