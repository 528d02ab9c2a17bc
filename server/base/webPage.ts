import tokens from '@/styles/tokens.css?raw'
import frame from '../pages/frame.html?raw'

/** The app's own colours and fonts. Its lengths are for a phone 375 px wide. */
const look = tokens.replace(/([\d.]+)rpx/g, (_, length) => `${length / 2}px`)

export const escapeHtml = (text: string) => text.replace(/[&<>"']/g, sign => `&#${sign.charCodeAt(0)};`)

/** A page of the product's web site. `body` is markup; its scripts find `query`, `ask` and `tell` ready. */
export const webPage = (title: string, body: string) =>
  new Response(
    frame.replace(
      /\{\{(title|look|body)\}\}/g,
      (_, name: 'title' | 'look' | 'body') => ({ title: escapeHtml(title), look, body })[name],
    ),
    {
      headers: { 'Content-Type': 'text/html; charset=utf-8' },
    },
  )
