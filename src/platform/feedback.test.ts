import { expect, test, vi } from 'vitest'
import { openTestPage } from '../../tests/page'
import { showSheet } from './feedback'
import { previewPictures } from './preview'
import { scanCode } from './scanner'

test('choices, the scanner and large pictures go with the page that they were opened on', async () => {
  openTestPage({ render: () => null })
  const answers = [showSheet(['回复', '举报']), scanCode('qr')]
  await previewPictures(['/images/letter.png'])
  const preview = document.querySelector<HTMLElement>('.van-image-preview')!
  expect(preview.style.display).toBe('')

  openTestPage({ render: () => null })
  expect(await Promise.all(answers)).toEqual([null, null])
  await vi.waitFor(() => expect(preview.style.display).toBe('none'))
})
