import { computed, shallowReactive, toRaw } from 'vue'
import { api } from '@/api'
import { useSending } from '@/composables/useSending'
import { BlockType, ContentStatus, ContentType, type ContentItem } from '@/types/content'
import { $prompt, events } from '@/utils'
import { isEmpty } from '@/utils/check'
import { messageOf } from '@/utils/reply'

/** An item's kind in words. */
export const kindOf = ({ contentType }: ContentItem) =>
  ['帖子', '文章', '公告', '捐款'][contentType] ?? '帖子'

const saved = new WeakMap<ContentItem, string>()
const textOf = ({ content, body, donation }: ContentItem) => JSON.stringify([content, body, donation])

/** The form's present text is saved, and need not be kept again. */
export const markSaved = (form: ContentItem) => void saved.set(toRaw(form), textOf(form))
export const isChanged = (form: ContentItem) => saved.get(toRaw(form)) !== textOf(form)

/** The forms that are on their way to the server. A second call would make a second item of a new one. */
const underWay = shallowReactive(new Set<ContentItem>())

/**
 * Keeps an article as a draft, or publishes it. The editor and its preview hold the same form, so that both always save the
 * same item.
 */
export function useSaving(formOf: () => ContentItem) {
  /** The form takes over what the server has accepted, and nothing else. */
  async function send(status: ContentItem['status']) {
    const form = formOf()
    const picture = form.body?.find(({ type }) => type === BlockType.picture)
    const media = picture ? (picture.media ?? []) : form.media
    // Text that is typed from now on is not saved yet.
    const text = textOf(form)
    const sent = { ...form, content: form.content.trim(), media, status }
    // The next save sends this along, so that the server can tell what was changed since.
    const original = JSON.stringify({ ...sent, original: undefined })
    const id = await api.content.add(sent)
    if (typeof id !== 'number' || id <= 0) {
      $prompt.toast(messageOf(typeof id === 'number' ? undefined : id))
      return false
    }
    Object.assign(form, { id, media, status, original })
    saved.set(toRaw(form), text)
    return true
  }

  async function keep() {
    const form = formOf()
    const goesOffline = !!form.id && form.status === ContentStatus.published
    if (goesOffline) {
      const { confirm } = await $prompt.modal(`存为草稿后，${kindOf(form)}会暂时下线，确定吗？`)
      if (!confirm) return false
    }
    if (!(await send(ContentStatus.draft))) return false
    $prompt.toast('保存成功!')
    if (goesOffline) events.emit('onPullDownRefresh', { type: 'post' })
    return true
  }

  async function publish() {
    const form = formOf()
    const isKnown = !!form.id
    const wasPublished = isKnown && form.status === ContentStatus.published
    if (isEmpty(form.content)) $prompt.toast('请输入标题')
    else if (!form.body?.length) $prompt.toast('请插入段落或图片')
    else if (form.contentType === ContentType.donation && !form.donation) $prompt.toast('请完善捐款信息')
    else if (await send(ContentStatus.published)) {
      if (isKnown) events.emit('article-update')
      $prompt.toast(wasPublished ? '保存成功!' : '发布成功!')
      // What is new begins the feeds. Whoever corrects an old article stays there.
      if (!wasPublished) events.emit('onPullDownRefresh', { type: 'post' })
      return true
    }
    return false
  }

  const saving = computed(() => underWay.has(toRaw(formOf())))
  // A user who was signed out while writing signs in again and finds the text as it was.
  const [save] = useSending(
    async (action: 'keep' | 'publish') => {
      const form = toRaw(formOf())
      if (underWay.has(form)) return false
      underWay.add(form)
      try {
        return await (action === 'keep' ? keep() : publish())
      } finally {
        underWay.delete(form)
      }
    },
    { signedIn: true },
  )
  return { save, saving }
}
