import { beforeEach, expect, test, vi } from 'vitest'
import { feedback } from '@/platform/feedback'
import { tempPath } from '@/platform/files'
import { frameOf } from '@/platform/film'
import { callHook, pages, topPage } from '@/platform/pages'
import { signInSample, useLocalServer } from '../../tests/local'
import { inTestPage } from '../../tests/page'
import { httpWrapper, RequestError } from './request'
import { $upload } from './upload'

// The simulated browser plays nothing.
vi.mock('@/platform/film', () => ({ frameOf: vi.fn(async () => undefined) }))

const server = useLocalServer()
signInSample(server)

/** As little as a picture can be. */
const GIF = 'GIF89a\x01\0\x01\0'
const image = (name = 'a.gif', size = GIF.length) =>
  new File([GIF.padEnd(size, 'x').slice(0, size)], name, { type: 'image/gif' })

/** The next pickers offer these files; none stands for a cancelled picker. */
function userPicks(...files: File[]) {
  return vi.spyOn(HTMLInputElement.prototype, 'click').mockImplementation(function (this: HTMLInputElement) {
    Object.defineProperty(this, 'files', { value: files })
    this.dispatchEvent(new Event(files.length ? 'change' : 'cancel'))
  })
}

beforeEach(() => {
  globalThis.qarvelPermission = undefined
  feedback.toast = null
})

test('one image gives its record, several give a list without the refused ones', async () => {
  userPicks(image('爷爷.GIF'), image('b.gif'))
  const one = await $upload.file()
  expect(one).toMatchObject({ path: expect.stringMatching(/^\/uploads\/\w+\.gif$/) })
  const stored = await fetch(`http://localhost${one!.path}`)
  expect(stored.headers.get('content-type')).toBe('image/gif')
  expect(await stored.text()).toBe(GIF)
  const part = await fetch(`http://localhost${one!.path}`, { headers: { Range: 'bytes=2-5' } })
  expect([part.status, part.headers.get('content-range'), await part.text()]).toEqual([
    206,
    'bytes 2-5/10',
    GIF.slice(2, 6),
  ])

  userPicks(image(), image('empty.gif', 0), image())
  expect(await $upload.file('image', 9)).toHaveLength(2)
  expect(feedback.toast?.title).toBe('第2张图片上传失败：没有收到文件')

  userPicks(new File(['a letter'], 'a.jpg', { type: 'image/jpeg' }))
  expect(await $upload.file()).toBeUndefined()
  expect(feedback.toast?.title).toBe('这个文件不是可以显示的图片，请更换')
})

test.each([
  ['image', '只能选2张，已取前2张'],
  ['audio', '只能选2个，已取前2个'],
] as const)('whoever picks too many files of kind %s is told which are taken', async (kind, told) => {
  userPicks(image('a.gif'), image('b.gif'), image('c.gif'))
  const picked = await $upload.choose(kind, 2)
  expect(picked).toMatchObject({ tempFilePaths: [expect.any(String), expect.any(String)] })
  expect(feedback.toast?.title).toBe(told)
})

test('what arrived is kept when the connection breaks; without any connection the rest is not tried', async () => {
  userPicks(image(), image(), image())
  const upload = vi.spyOn(httpWrapper, 'upload').mockRejectedValueOnce(new Error('no network'))
  expect(await $upload.file('image', 9)).toHaveLength(2)
  expect(feedback.toast?.title).toBe('第1张图片上传失败：网络异常')

  upload.mockReset().mockRejectedValue(new Error('no network'))
  await expect($upload.file('image', 9)).rejects.toThrow('no network')
  expect(upload).toHaveBeenCalledTimes(2)
  expect(feedback.loading).toBeNull()
})

test('several files tell how far they are as a whole', async () => {
  userPicks(image(), image())
  const told: (string | undefined)[] = []
  vi.spyOn(httpWrapper, 'upload').mockImplementation(async (_url, _file, { onProgress } = {}) => {
    for (const share of [0, 0.5, 1]) {
      onProgress!(share)
      told.push(feedback.loading?.title)
    }
    return { msg: 1, data: { file: { path: '/a.jpg' } } } as never
  })
  await $upload.file('image', 9)
  expect(told).toEqual(['上传中', '上传中 25%', '上传中 50%', '上传中 50%', '上传中 75%', '上传中'])
})

test('nothing more is sent for a page that is closed, while one that is covered goes on', async () => {
  const first = inTestPage(topPage)!
  userPicks(image(), image(), image())
  const upload = vi.spyOn(httpWrapper, 'upload')
  const covered = $upload.file('image', 9)
  const second = inTestPage(topPage)!
  expect(feedback.loading).toBeNull()
  expect(await covered).toHaveLength(3)

  upload.mockImplementationOnce(async () => {
    callHook(second, 'unload')
    return { msg: 1, data: { file: { path: '/a.jpg' } } }
  })
  await expect($upload.file('image', 9)).rejects.toMatchObject({ quiet: true })
  expect(feedback.toast).toBeNull()
  for (const page of [first, second]) pages.splice(pages.indexOf(page), 1)
})

test('a session that ends during a batch ends the batch, and not the network is blamed', async () => {
  userPicks(image(), image(), image())
  const upload = vi.spyOn(httpWrapper, 'upload')
  upload.mockResolvedValueOnce({ msg: 1, data: { file: { path: '/a.jpg' } } })
  upload.mockRejectedValueOnce(new RequestError('not signed in', 401))
  expect(await $upload.file('image', 9)).toHaveLength(1)
  expect(upload).toHaveBeenCalledTimes(2)
  expect(feedback.toast).toBeNull()
})

test('a picture has the size in which it is seen', async () => {
  /** A JPEG of 40 × 30, whose mark turns it by 90° when `turned`. */
  const jpeg = (turned: boolean) =>
    new File(
      [
        Buffer.from(
          'ffd8ffe1002245786966000049492a000800000001001201030001000000' +
            (turned ? '06' : '01') +
            '00000000000000ffdb0002ffc0000b08001e002801011100ffd9',
          'hex',
        ),
      ],
      'a.jpg',
    )
  userPicks(jpeg(false), jpeg(true))
  expect(await $upload.file('image', 9)).toMatchObject([
    { width: 40, height: 30 },
    { width: 30, height: 40 },
  ])
})

test('a video is one file and gives the whole reply, with its picture where the phone has drawn one', async () => {
  const film = () => userPicks(new File(['v'], 'v.mp4'), new File(['v'], 'w.mp4'))
  film()
  const path = expect.stringMatching(/\.mp4$/)
  expect(await $upload.file('video', 5)).toMatchObject({ msg: 1, path, cover: '/images/app2/film.png' })

  film()
  vi.mocked(frameOf).mockResolvedValueOnce(new Blob(['frame'], { type: 'image/jpeg' }))
  const { cover } = (await $upload.file('video'))!
  expect(await (await fetch(`http://localhost${cover}`)).text()).toBe('frame')
})

test('a path is sent without a picker, but not without the permission', async () => {
  const picker = userPicks(image())
  const path = tempPath(image())
  expect(await $upload.file('image', 1, path)).toMatchObject({ path: expect.any(String) })
  expect(picker).not.toHaveBeenCalled()
  globalThis.qarvelPermission = { request: async () => 0, openSettings() {} }
  expect(await $upload.file('image', 1, path)).toBeUndefined()
})

test('a cancelled picker settles; only choosing without sending says so', async () => {
  userPicks()
  expect(await $upload.file()).toBeUndefined()
  expect(feedback.toast).toBeNull()
  expect(await $upload.choose()).toBeUndefined()
  expect(feedback.toast?.title).toBe('选择文件出错，请重试')

  globalThis.qarvelMedia = { pick: () => Promise.reject(new Error('cancelled')) }
  expect(await $upload.file()).toBeUndefined()
  expect(await $upload.activity(7, 8, 'audio', 1)).toBeUndefined()
  globalThis.qarvelMedia = undefined
})

test('every file of an activity batch carries the size of the whole batch', async () => {
  userPicks(image('a.jpg', 400 * 1024), image('b.jpg', 500 * 1024), image('c.jpg', 700 * 1024 + 1))
  const upload = vi
    .spyOn(httpWrapper, 'upload')
    .mockResolvedValueOnce({ msg: 1, data: { id: 1 } })
    .mockResolvedValueOnce({ msg: 0, msbox: '已满' })
    .mockResolvedValueOnce({ msg: 1, data: { id: 3 } })
  expect(await $upload.activity(7, 8, 'image', 9)).toEqual([{ id: 1 }, { id: 3 }])
  for (const [url, options, custom] of upload.mock.calls) {
    expect(url).toBe('/project/activity/upload')
    expect(options.formData).toEqual({ activityId: 8, subType: 701, totalSize: 1600 })
    expect(custom).toMatchObject({ projectId: 7 })
  }
})

test('a failed call leaves no loading indicator behind', async () => {
  vi.spyOn(httpWrapper, 'upload').mockRejectedValue(new Error('no network'))
  await expect($upload.base(tempPath(image()))).rejects.toThrow('no network')
  expect(feedback.loading).toBeNull()
})
