import type { Replies } from '@/api/surname'
import type { NewsArticle, NewsRow } from '@/types/surname'
import { ok, paged, refuse, type Operations } from '../../base/operations'
import text from '../../sample/news.txt?raw'
import { pictureOf } from '../../sample/pictures'
import { addYears, yearsSince } from '../../sample/years'

interface News extends NewsRow, NewsArticle {
  tag: string
}

/**
 * Each begins with its title and a few "field: value" lines. Its place in the text is its id. It was published when its day last
 * came round, and the latest stands first: in May, what is said of 清明 is newer than what is said of 冬至.
 */
const news = text
  .trim()
  .split(/^# /m)
  .slice(1)
  .map((part, i): News => {
    const [head = '', ...paragraphs] = part.trim().split(/\n{2,}/)
    const [title = '', ...fields] = head.split('\n')
    const field = (name: string) =>
      fields.find(line => line.startsWith(`${name}: `))?.slice(name.length + 2) ?? ''
    return {
      id: i + 1,
      title,
      tag: field('tag'),
      author: field('author'),
      createTime: addYears(field('date'), yearsSince(field('date'))),
      img: pictureOf(field('picture')),
      newsContent:
        `<img src="${pictureOf(field('picture'))}">` + paragraphs.map(line => `<p>${line}</p>`).join(''),
    }
  })
  .sort((a, b) => b.createTime.localeCompare(a.createTime))
const tags = [...new Set(news.map(({ tag }) => tag))].map((name, i) => ({ name, value: i + 1 }))

export default {
  'GET /gw-news/tag/list': () => ok(tags),
  'GET /gw-news/list': call => {
    const tag = tags.find(({ value }) => value === call.int('tabId'))?.name
    const rows = news.filter(row => !tag || row.tag === tag)
    return paged(
      call,
      rows.map(({ id, title, author, createTime, img }) => ({ id, title, author, createTime, img })),
    )
  },
  'GET /gw-news/get/:id': ({ int, origin }) => {
    const found = news.find(({ id }) => id === int('id')) ?? refuse('资讯不存在或已删除')
    const { title, author, createTime, newsContent } = found
    return ok({
      title,
      author,
      createTime,
      newsContent: newsContent.replace('href="/c/', `href="${origin}/c/`),
    })
  },
} satisfies Operations<Replies>
