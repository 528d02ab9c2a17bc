import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { useApp } from './app'

const app = useApp()

/** The place of the video that runs with its sound. */
const running = (page: Page) =>
  page.evaluate(() => {
    const players = [...document.querySelectorAll<HTMLVideoElement>('.media-feed .film video')]
    const audible = players.filter(({ paused, muted, currentTime }) => !paused && !muted && currentTime > 0)
    return audible.map(video => video.parentElement!.dataset.index)
  })

test('a lesson’s video plays on with the next one, is liked, kept and discussed', async () => {
  const page = await app.openSignedIn('/find/index')
  await page.getByRole('button', { name: '买同款' }).first().waitFor()
  await page.getByRole('button', { name: '课堂' }).click()
  await page.getByRole('button', { name: /清明上山/ }).click()

  const item = page.locator('.item:not([inert])')
  await item.getByText('先祭始祖').waitFor()
  await expect.poll(() => running(page)).toEqual(['0'])
  // On iPhones only those players sound later that the first tap has reached.
  await expect.poll(() => page.locator('video').count()).toBe(3)
  await page.locator('.items').evaluate(element => element.scrollBy({ top: element.clientHeight }))
  await item.getByText('香点三支').waitFor()
  await expect.poll(() => page.locator('.items').evaluate(list => list.scrollTop % list.clientHeight)).toBe(0)
  await expect.poll(() => running(page)).toEqual(['1'])
  await expect.poll(() => page.locator('video').count()).toBeLessThanOrEqual(3)

  const opened = page.url().split('?')[1]
  await item.getByRole('button', { name: '分享' }).click()
  const link = page.getByRole('textbox', { name: '分享链接' })
  await expect.poll(() => link.inputValue()).toMatch(/\/find\/video-app\?id=\d+/)
  await expect.poll(() => link.inputValue()).not.toContain(opened)
  await page.goBack()

  // Many turn their phone for a film.
  await page.setViewportSize({ width: 812, height: 375 })
  const marks = ['点赞', '收藏'].map(name => item.getByRole('button', { name }))
  for (const mark of marks) {
    await mark.click()
    await expect.poll(() => mark.getAttribute('aria-pressed')).toBe('true')
  }
  await page.setViewportSize({ width: 375, height: 812 })
  await item.getByRole('button', { name: '评论' }).click()
  await page.getByRole('textbox', { name: '评论' }).fill('我们家也点三支')
  await page.getByRole('button', { name: '发送' }).click()
  await page.getByText('2条评论').waitFor()
  await page.goBack()
  await expect.poll(() => item.getByRole('button', { name: '评论' }).innerText()).toContain('2')

  await page.goBack()
  await page.getByRole('tab', { name: '我的收藏' }).click()
  await expect.poll(() => page.locator('.works button').count()).toBe(1)
  await page.getByRole('button', { name: /祠堂上香/ }).waitFor()
})

test('a guest watches, is asked to sign in before she likes, and signs up for a genealogy', async () => {
  const page = await app.open('/find/details?id=2')
  await page.getByRole('button', { name: '点赞' }).first().click()
  await page.getByText('您还没有登录，是否现在登录?').waitFor()
  await page.getByRole('button', { name: '我再想想' }).click()

  await page.getByRole('button', { name: '报名修谱' }).first().click()
  const send = page.getByRole('button', { name: '马上报名修谱' }).last()
  await page.getByPlaceholder('请输入您的姓名').first().fill('欧阳修远')
  await page.getByPlaceholder('请输入手机号码').last().fill('16612345678')
  await send.click()
  await page.getByText('请选择省市区').last().waitFor()
  await page.getByRole('button', { name: /地区/ }).last().click()
  for (const name of ['福建省', '漳州市', '芗城区'])
    await page.getByText(name, { exact: true }).last().click()
  await send.click()
  await page.getByText('报名修谱成功！').waitFor()
  await page.getByRole('button', { name: '返回发现' }).click()
  await page.getByText('发现好物').waitFor()
})

test('one of the discovered videos runs at a time, for as long as it can be seen', async () => {
  const page = await app.open('/find/index')
  const play = page.getByRole('button', { name: '播放视频' })
  const runs = () =>
    page.locator('video').evaluateAll(all => all.map(video => !(video as HTMLVideoElement).paused))
  await play.first().click()
  await expect.poll(runs).toEqual([true])
  await play.first().click()
  await expect.poll(runs).toEqual([false, true])
  await page.locator('.scroller').evaluate(element => element.scrollTo(0, element.scrollHeight))
  await expect.poll(runs).toEqual([false, false])

  // A finger on the progress moves the video, one above it turns to the pictures.
  const dragged = (fromBottom: number) =>
    page
      .locator('video')
      .last()
      .evaluate(async (video, fromBottom) => {
        const clientY = video.getBoundingClientRect().bottom - fromBottom
        const touch = (type: string, clientX: number) => {
          const touches = [new Touch({ identifier: 1, target: video, clientX, clientY })]
          const init = { touches, changedTouches: touches, bubbles: true, cancelable: true }
          video.dispatchEvent(new TouchEvent(type, init))
        }
        touch('touchstart', 300)
        touch('touchmove', 100)
        touch('touchend', 100)
        const track = video.closest('.van-swipe__track')!
        await new Promise(requestAnimationFrame)
        await Promise.all(track.getAnimations().map(({ finished }) => finished))
        return new DOMMatrix(getComputedStyle(track).transform).e < 0
      }, fromBottom)
  expect(await dragged(22)).toBe(false)
  expect(await dragged(120)).toBe(true)
})
