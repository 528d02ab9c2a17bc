import { beforeEach, expect, test, vi } from 'vitest'
import { device } from '@/platform/device'
import { explanation, type PermissionAnswer } from '@/platform/permission'
import { explained, requestPermissions } from './permission'
import { $prompt } from './prompt'

let asked: string[] = []
let answer: () => Promise<PermissionAnswer>
const openSettings = vi.fn()

beforeEach(() => {
  asked = []
  device.isIos = false
  explained.CAMERA = false
  globalThis.qarvelPermission = {
    request(name) {
      asked.push(`${name} ${explanation.value?.title ?? '-'}`)
      return answer()
    },
    openSettings,
  }
})

test.each([
  ['granted', async () => 1, 1, false],
  ['refused', async () => 0, 0, true],
  ['refused for good', async () => -1, -1, false],
  ['broken', () => Promise.reject(new Error('no answer')), -1, false],
] as [string, typeof answer, number, boolean][])(
  'the system’s question is explained until it is answered for good: %s',
  async (_, given, result, again) => {
    vi.spyOn(console, 'error').mockImplementation(() => {})
    const modal = vi.spyOn($prompt, 'modal').mockResolvedValue({ confirm: true, cancel: false, errMsg: '' })
    answer = given
    expect(await requestPermissions('CAMERA')).toBe(result)
    expect(explanation.value).toBeNull()
    await requestPermissions('CAMERA')
    expect(asked).toEqual([
      'android.permission.CAMERA 相机权限说明',
      `android.permission.CAMERA ${again ? '相机权限说明' : '-'}`,
    ])
    expect(modal).toHaveBeenCalledTimes(result === -1 ? 2 : 0)
    expect(openSettings.mock.calls.length > 0).toBe(result === -1)
    openSettings.mockClear()
  },
)

test('iOS and browsers ask by themselves', async () => {
  device.isIos = true
  expect(await requestPermissions('CAMERA')).toBe(1)
  expect(asked).toEqual([])
  device.isIos = false
  globalThis.qarvelPermission = undefined
  expect(await requestPermissions('ACCESS_FINE_LOCATION')).toBe(1)
})
