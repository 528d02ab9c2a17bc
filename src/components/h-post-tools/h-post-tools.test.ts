import { enableAutoUnmount, flushPromises, mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { api } from '@/api'
import { demoItem, demoReply } from '@/components/h-content-card/demo-item'
import type { ContentDetails, ContentReply, FeedItem } from '@/types/content'
import { $prompt } from '@/utils'
import { session } from '@/utils/session'
import HPostTools from './h-post-tools.vue'
import ReplyBox from './reply-box.vue'

beforeEach(() => {
  session.hold({ id: 2, token: 'mine' })
  vi.spyOn($prompt, 'modal').mockResolvedValue({ confirm: true, cancel: false, errMsg: '' })
})
enableAutoUnmount(afterEach)

function place(fields: Partial<FeedItem> = {}, props: { isAdmin?: string; isMuteLock?: boolean } = {}) {
  const value = demoItem({ id: 9, ...fields })
  vi.spyOn(api.content, 'get').mockImplementation(async () => ({ isLike: value.isLike }) as ContentDetails)
  const tools = mount(HPostTools, { props: { value, ...props }, attachTo: document.body })
  const labels = () => [...document.querySelectorAll('button')].map(button => button.textContent?.trim())
  async function tap(label: string) {
    const button = [...document.querySelectorAll('button')].find(
      ({ textContent, ariaLabel }) => textContent?.trim() === label || ariaLabel === label,
    )
    button!.click()
    await flushPromises()
  }
  async function type(text: string) {
    const input = document.querySelector('input')!
    input.value = text
    input.dispatchEvent(new Event('input'))
    await tap('发送')
  }
  return { value, tools, labels, tap, type }
}

const mine = demoReply({ id: 4, isMine: true, content: '我说的' })

test.each([
  { name: 'like', does: ['点赞'], call: 'like' },
  { name: 'reply', does: ['评论'], text: '好', call: 'reply' },
  { name: 'deleted reply', does: ['删除'], call: 'delReply' },
  { name: 'deleted item', does: ['更多操作', '删除'], call: 'del' },
  { name: 'pin', does: ['更多操作', '置顶'], call: 'top' },
] satisfies { name: string; does: string[]; call: keyof typeof api.content; text?: string }[])(
  'a refused $name says why and changes nothing',
  async ({ name, does, call, ...rest }) => {
    const toast = vi.spyOn($prompt, 'toast').mockImplementation(() => {})
    const asked = vi.spyOn(api.content, call).mockResolvedValue({ msg: 0, msbox: '您已被禁言' })
    const { value, tools, tap, type } = place({
      contentType: 2,
      isManager: true,
      isMine: true,
      replyList: name === 'deleted reply' ? [mine] : [],
    })
    const before = structuredClone(value)
    for (const label of does) await tap(label)
    if (rest.text) await type(rest.text)
    expect(asked).toHaveBeenCalledOnce()
    expect(toast).toHaveBeenCalledWith('您已被禁言')
    expect(value).toEqual(before)
    expect(tools.emitted('hidePost')).toBeUndefined()
  },
)

test('a deletion that the server answers with nothing is done, and takes the answers with it', async () => {
  const toast = vi.spyOn($prompt, 'toast').mockImplementation(() => {})
  vi.spyOn(api.content, 'delReply').mockResolvedValue('' as never)
  vi.spyOn(api.content, 'del').mockResolvedValue('' as never)
  const others = [
    demoReply({ id: 5, pParentId: 4, content: '答你' }),
    demoReply({ id: 6, content: '另一句' }),
  ]
  const { value, tools, tap } = place({ isMine: true, replyList: [mine, ...others] })
  await tap('删除')
  expect(value.replyList!.map(({ id }) => id)).toEqual([6])
  await tap('更多操作')
  await tap('删除')
  expect(tools.emitted('hidePost')).toHaveLength(1)
  expect(toast).not.toHaveBeenCalled()
})

test('liking adds the name once; taking it back removes every one of it', async () => {
  vi.spyOn(api.content, 'like').mockResolvedValue({ nickname: '晓岚' })
  const { value, tools, tap } = place({ likeList: ['文渊'] })
  await tap('点赞')
  expect(value).toMatchObject({ isLike: true, likeList: ['文渊', '晓岚'] })
  expect(tools.text()).toContain('文渊，晓岚')
  value.likeList!.push('晓岚')
  await tap('取消')
  expect(value).toMatchObject({ isLike: false, likeList: ['文渊'] })
})

test.each([
  { to: '评论', sent: { toUserId: 0, parentId: 0, pParentId: 0 } },
  { to: '建国：第一句', sent: { toUserId: 4, parentId: 11, pParentId: 11 } },
  { to: '秀英回复建国：第二句', sent: { toUserId: 6, parentId: 12, pParentId: 11 } },
])('a reply to "$to" joins the right thread', async ({ to, sent }) => {
  const reply = vi.spyOn(api.content, 'reply').mockResolvedValue(demoReply({ id: 13, content: '第三句' }))
  const { value, tap, type } = place({
    replyList: [
      demoReply({ id: 11, userId: 4, nickname: '建国', content: '第一句' }),
      demoReply({
        id: 12,
        userId: 6,
        nickname: '秀英',
        pParentId: 11,
        toUserId: 4,
        toNickname: '建国',
        content: '第二句',
      }),
    ],
  })
  await tap(to)
  await type('  ')
  expect(reply).not.toHaveBeenCalled()
  await type('第三句')
  expect(reply).toHaveBeenCalledWith(expect.objectContaining({ contentId: 9, content: '第三句', ...sent }))
  expect(value.replyList!.map(({ id }) => id)).toEqual([11, 12, 13])
})

test('an answer that comes late leaves the next reply open', async () => {
  let answer = (_: ContentReply) => {}
  vi.spyOn(api.content, 'reply').mockReturnValue(new Promise(resolve => (answer = resolve)))
  const { value, tools, tap, type } = place()
  await tap('评论')
  await type('第一句')
  tools.getComponent(ReplyBox).vm.$emit('close')
  await flushPromises()
  await tap('评论')
  answer(demoReply({ id: 13, content: '第一句' }))
  await flushPromises()
  expect(value.replyList).toHaveLength(1)
  expect(tools.findComponent(ReplyBox).exists()).toBe(true)
})

test('a tap beside a typed reply asks before it is lost', async () => {
  const modal = vi.spyOn($prompt, 'modal')
  const { tap } = place()
  await tap('评论')
  const input = document.querySelector('input')!
  input.value = '小时候听阿公说过'
  input.dispatchEvent(new Event('input'))
  await flushPromises()
  const box = document.querySelector<HTMLElement>('.reply-box')!
  for (const confirm of [false, true]) {
    modal.mockResolvedValue({ confirm, cancel: !confirm, errMsg: '' })
    document.querySelector<HTMLElement>('.van-overlay')!.click()
    await flushPromises()
    expect(box.style.display).toBe(confirm ? 'none' : '')
  }
})

test('offers what the reader may do', async () => {
  const menu = async (fields: Partial<FeedItem>) => {
    const { tap, labels, tools } = place(fields)
    await tap('更多操作')
    const found = labels().filter(label => /置顶|举报|删除/.test(label ?? ''))
    tools.unmount()
    return found
  }
  expect(await menu({ isManager: true })).toEqual(['举报'])
  expect(await menu({ isManager: true, contentType: 3 })).toEqual(['置顶', '举报'])
  expect(await menu({ isManager: true, contentType: 2, isTop: true, isMine: true })).toEqual([
    '取消置顶',
    '删除',
  ])

  const { tools, labels } = place({ projectName: '', firstName: '林', replyList: [mine] }, { isAdmin: '1' })
  expect(tools.text()).toContain('发布到【中华林姓交流圈】')
  expect(labels().filter(label => label === '删除')).toHaveLength(2)
  expect(labels()).not.toContain('点赞')
})

test('a muted user cannot type', async () => {
  const { tap } = place({}, { isMuteLock: true })
  await tap('评论')
  expect(document.querySelector('input')).toMatchObject({ disabled: true, placeholder: '您已被禁言' })
})
