import { readFile } from 'node:fs/promises'
import { fileURLToPath } from 'node:url'
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { prepareZXingModule, writeBarcode } from 'zxing-wasm/writer'
import { useApp } from './app'

const app = useApp()

const drawer = fileURLToPath(import.meta.resolve('zxing-wasm/writer/zxing_writer.wasm'))
prepareZXingModule({ overrides: { wasmBinary: (await readFile(drawer)).buffer as ArrayBuffer } })

/** A photo of a code, as large as a phone's camera takes it, turned and out of focus as this transform and filter say. */
async function photoOf(format: 'EAN13' | 'Code128' | 'QRCode', text: string, style = '') {
  const code = (await writeBarcode(text, { format })).svg.replace(/^[^]*?(?=<svg)/, '')
  const photo = `<svg xmlns="http://www.w3.org/2000/svg" width="1500" height="1500" viewBox="0 0 200 200">
    <rect width="200" height="200" fill="#e8dcc8" />
    <g style="transform-origin: 50% 50%; ${style}"><g transform="translate(28 70)">${code}</g></g>
  </svg>`
  return { name: 'photo.svg', mimeType: 'image/svg+xml', buffer: Buffer.from(photo) }
}

async function give(page: Page, photo: Awaited<ReturnType<typeof photoOf>>) {
  const chooser = page.waitForEvent('filechooser')
  await page.getByRole('button', { name: '相册' }).click()
  await (await chooser).setFiles(photo)
}

test("a red packet's code is read from a photo of its bar code, by the app's own files", async () => {
  const page = await app.openSignedIn('/mine/hongbao/index')
  const readers: string[] = []
  page.on('request', request => request.url().includes('.wasm') && readers.push(request.url()))
  await page.getByRole('button', { name: '点击兑换红包' }).click()
  const code = page.getByRole('textbox', { name: '兑换码' })
  const scan = () => page.getByRole('button', { name: '扫码' }).click()

  for (const [format, text, style] of [
    ['EAN13', '6901234567892', ''],
    ['EAN13', '6901234567892', 'transform: rotate(184deg); filter: blur(0.6px)'],
    ['Code128', 'JIAPU2026', 'transform: rotate(90deg)'],
    ['Code128', 'JIAPU2026', 'transform: rotate(176deg); filter: blur(0.6px)'],
  ] as const) {
    await code.fill('')
    await scan()
    await give(page, await photoOf(format, text, style))
    await expect.poll(() => code.inputValue()).toBe(text)
  }
  expect(readers).toHaveLength(1)
  expect(readers[0]).toContain(app.url)

  await scan()
  await give(page, await photoOf('QRCode', 'https://example.com'))
  await page.getByText('图片中没有找到条形码，请换一张').waitFor()
})
