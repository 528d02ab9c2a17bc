import { imageSize } from 'image-size'
import { expect, test } from 'vitest'
import { gone, press, useApp } from './app'

const app = useApp()

const PLACE = '+34.0300+113.8500/'
/** They turn the picture of a phone that was held upright, and name a place. */
const notes = Buffer.concat([
  Buffer.from('ffe1003445786966000049492a0008000000010012010300010000000600000000000000', 'hex'),
  Buffer.from(PLACE),
])

/** A photo of the newer kind, which phones call HEIC or AVIF: two by two px, with a place behind them. */
const boxed = Buffer.concat([
  Buffer.from(
    'AAAAIGZ0eXBhdmlmAAAAAGF2aWZtaWYxbWlhZk1BMUIAAADybWV0YQAAAAAAAAAoaGRscgAAAAAAAAAAcGljdAAAAAAAAAAAAAAAAGxpYmF2aWYAAAAADnBpdG0AAAAAAAEAAAAeaWxvYwAAAABEAAABAAEAAAABAAABGgAAAB0AAAAoaWluZgAAAAAAAQAAABppbmZlAgAAAAABAABhdjAxQ29sb3IAAAAAamlwcnAAAABLaXBjbwAAABRpc3BlAAAAAAAAAAIAAAACAAAAEHBpeGkAAAAAAwgICAAAAAxhdjFDgQ0MAAAAABNjb2xybmNseAACAAIAAYAAAAAXaXBtYQAAAAAAAAABAAEEAQKDBAAAACVtZGF0EgAKCBgANogQEAwgMg8f8D///8WfhwB8+ErK42A=',
    'base64',
  ),
  Buffer.from(PLACE),
])

test('photos leave the phone without their place; only what no phone could draw is made smaller', async () => {
  const page = await app.openSignedIn('/mine/set/feedback')
  const drawn = async (width: number, height: number) =>
    Buffer.from(
      await page.evaluate(
        size => Object.assign(document.createElement('canvas'), size).toDataURL('image/jpeg').split(',')[1]!,
        { width, height },
      ),
      'base64',
    )
  const photo = (picture: Buffer, more = Buffer.alloc(0)) => ({
    name: 'photo.jpg',
    mimeType: 'image/jpeg',
    buffer: Buffer.concat([picture.subarray(0, 2), notes, more, picture.subarray(2)]),
  })
  /** Says again how coarse the picture is, until the photo takes as much room as one with more to see. */
  const table = Buffer.concat([Buffer.from('ffdb004300', 'hex'), Buffer.alloc(64, 1)])
  const large = photo(await drawn(5000, 4000), Buffer.alloc(table.length * 60_800, table))

  const chosen = page.waitForEvent('filechooser')
  await press(page, '添加')
  const unknown = { name: 'a.heic', mimeType: '', buffer: Buffer.from('\0\0\0\x18ftypheic') }
  const newer = { name: 'b.avif', mimeType: 'image/avif', buffer: boxed }
  await (await chosen).setFiles([photo(await drawn(400, 300)), large, newer, unknown])
  await page.getByText('第4张图片上传失败：这个文件不是可以显示的图片，请更换').waitFor()

  const sizes = []
  for (const picture of await page.locator('.van-uploader__preview img').all()) {
    const stored = await page.request.get(app.url + (await picture.getAttribute('src'))!)
    const body = await stored.body()
    expect(body.includes(PLACE)).toBe(false)
    const { width, height, orientation } = imageSize(body)
    sizes.push([width, height, orientation])
  }
  expect(sizes).toEqual([
    [400, 300, 6],
    [3663, 4579, undefined],
    [2, 2, undefined],
  ])
})

test('a picture for a book becomes a JPEG, whatever the file calls itself', async () => {
  const page = await app.openSignedIn('/clan/essay/editor?projectId=1&catalogName=家训')
  const clear = await page.evaluate(() => document.createElement('canvas').toDataURL('image/png'))
  const buffer = Buffer.from(clear.split(',')[1]!, 'base64')
  const file = { name: 'photo.jpg', mimeType: 'image/jpeg', buffer }
  const typeOf = async (src: string | null) =>
    imageSize(await (await page.request.get(new URL(src!, app.url).href)).body()).type

  const web = page.frameLocator('iframe')
  await web.getByLabel('标题').fill('宗祠')
  await web.getByLabel('内容').fill('坐北朝南。')
  await web.getByLabel('添加照片').setInputFiles(file)
  const first = await web.locator('#picture[src]').getAttribute('src')
  expect(await typeOf(first)).toBe('jpg')
  await web.getByRole('button', { name: '保存' }).click()
  await web.getByText('已保存').waitFor()

  await app.restart(page, '/clan/essay/edit?clanId=1&id=100001')
  const shown = page.locator('.picture img')
  await expect.poll(() => shown.getAttribute('src')).toContain(first)
  const chosen = page.waitForEvent('filechooser')
  await page.locator('button.picture').click()
  await (await chosen).setFiles([file])
  await expect.poll(() => shown.getAttribute('src')).not.toContain(first)
  expect(await typeOf(await shown.getAttribute('src'))).toBe('jpg')
})

/** Blue on its left, red on its right, for less than a second. */
const film = Buffer.from(
  'GkXfo59ChoEBQveBAULygQRC84EIQoKEd2VibUKHgQJChYECGFOAZwEAAAAAAAImEU2bdLpNu4tTq4QVSalmU6yBoU27i1OrhBZUrmtTrIHYTbuMU6uEElTDZ1OsggEeTbuMU6uEHFO7a1OsggIQ7AEAAAAAAABZAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAVSalmsirXsYMPQkBNgI1MYXZmNTkuMjcuMTAwV0GNTGF2ZjU5LjI3LjEwMESJiEB5AAAAAAAAFlSua8GuAQAAAAAAADjXgQFzxYj8/BByz7Ir7JyBACK1nIN1bmSIgQCGhVZfVlA4g4EBI+ODhAvrwgDgibCBILqBEpqBAhJUw2f9c3OgY8CAZ8iaRaOHRU5DT0RFUkSHjUxhdmY1OS4yNy4xMDBzc9djwItjxYj8/BByz7Ir7GfIoUWjh0VOQ09ERVJEh5RMYXZjNTkuMzcuMTAwIGxpYnZweGfIokWjiERVUkFUSU9ORIeUMDA6MDA6MDAuNDAwMDAwMDAwAAAfQ7Z16+eBAKPPgQAAgDAEAJ0BKiAAEgAARwiFhYiFhIgCAgJ1uiTBvgP4A/qBxgvYH9KwW1IXZtD+/00S//xXrzd+9qf/ny7VGUJ/8VDS4ZM95Vrf3M7xAKOVgQDIALEBAAEQEAAYABhYL/QACHAAHFO7a5G7j7OBALeK94EB8YIBoPCBAw==',
  'base64',
)

test('a film tells how far it is, ends with its page and no other, and shows how it begins', async () => {
  app.allowError('no answer')
  const page = await app.openSignedIn('/clan/activity/index?projectId=1')
  const send = async (buffer: Buffer) => {
    await press(page, /上传$/)
    const chosen = page.waitForEvent('filechooser')
    await press(page, /视频/)
    await (await chosen).setFiles({ name: 'film.webm', mimeType: 'video/webm', buffer })
  }
  await page.getByRole('heading', { name: /清明 天宝山祭祖$/ }).click()
  const network = await page.context().newCDPSession(page)
  const speed = (uploadThroughput: number) =>
    network.send('Network.emulateNetworkConditions', {
      offline: false,
      latency: 0,
      downloadThroughput: -1,
      uploadThroughput,
    })
  const long = Buffer.concat([film, Buffer.alloc(2 ** 22)])
  await speed(100_000)
  await send(long)
  await page.getByText(/上传中 \d+%/).waitFor()
  const ended = page.waitForEvent('requestfailed')
  // The sheet closes first, then the page.
  await page.goBack()
  await gone(page.getByRole('dialog', { name: '发布' }))
  await page.goBack()
  expect((await ended).url()).toContain('/project/activity/upload')

  await page.getByRole('heading', { name: /清明 天宝山祭祖$/ }).click()
  await send(long)
  await page.getByText(/上传中 \d+%/).waitFor()
  await page.goto(`${app.url}/#/mine/set/feedback`)
  await page.getByText('添加').waitFor()
  const sent = page.waitForResponse(/activity\/upload/)
  await speed(-1)
  await sent
  await page.goBack()
  const cover = page.getByRole('button', { name: '删除视频' }).locator('img')
  await expect.poll(() => cover.evaluate(img => (img as HTMLImageElement).naturalWidth)).toBe(32)
})
