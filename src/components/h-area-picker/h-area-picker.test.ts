import { flushPromises, mount } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import area from '@/api/area'
import type { ApiReply, Choice } from '@/types/common'
import { useLocalServer } from '../../../tests/local'
import HAreaPicker from './h-area-picker.vue'

useLocalServer()

type Props = InstanceType<typeof HAreaPicker>['$props']

async function open(props: Props) {
  const picker = mount(HAreaPicker, { props: { visible: true, ...props } })
  await settled()
  const options = () => picker.findAll('.van-tab__panel').at(-1)!.findAll('[role=menuitemradio]')
  return {
    picker,
    /** Texts of the last column. */
    column: () => options().map(option => option.text()),
    tabs: () => picker.findAll('[role=tab]').map(tab => tab.text()),
    async pick(label: string) {
      const option = picker.findAll('[role=menuitemradio]').find(found => found.text() === label)
      await option!.trigger('click')
      await settled()
    },
  }
}

/** The server's replies and the columns that open after them. */
async function settled() {
  for (let i = 0; i < 5; i++) await flushPromises()
}

test('the last level completes the choice', async () => {
  const { picker, pick, tabs } = await open({ level: 2 })
  await pick('福建省')
  expect(tabs()).toEqual(['福建省', '请选择'])
  expect(picker.emitted()).toEqual({})
  await pick('漳州市')
  expect(Object.entries(picker.emitted())).toEqual([
    ['update:current', [[350600]]],
    ['change', [[['福建省', '漳州市']]]],
    ['update:visible', [[false]]],
  ])
})

test.each([
  [
    ['福建省', '漳州市', '龙海区'],
    ['福建省', '漳州市', '龙海区'],
  ],
  [
    ['福建省', '', ''],
    ['福建省', '请选择'],
  ],
  [
    ['福建省', '无此市', '龙海区'],
    ['福建省', '请选择'],
  ],
  [[], ['请选择']],
])('opens %j on %j', async (value, shown) => {
  expect((await open({ value })).tabs()).toEqual(shown)
})

test('another parent empties what lies below it, and late replies land under their own', async () => {
  const { column, pick, tabs } = await open({ value: ['福建省', '漳州市', '龙海区'] })
  const answers = new Map<unknown, (reply: ApiReply<Choice[]>) => void>()
  vi.spyOn(area, 'list').mockImplementation(
    (_level, parent) => new Promise(resolve => answers.set(parent, resolve)),
  )
  await pick('江西省')
  expect([tabs(), column()]).toEqual([['江西省', '请选择'], []])
  await pick('广东省')
  answers.get(440000)!({ msg: 1, data: [{ value: 440100, label: '广州市' }] })
  await settled()
  answers.get(360000)!({ msg: 1, data: [{ value: 360100, label: '南昌市' }] })
  await settled()
  expect([tabs(), column()]).toEqual([['广东省', '请选择'], ['广州市']])
})

test('a region without parts completes the choice, unless the user has gone on meanwhile', async () => {
  const { picker, pick, tabs } = await open({ value: ['福建省', '漳州市', '龙海区'] })
  await pick('广东省')
  await pick('东莞市')
  expect(Object.entries(picker.emitted())).toEqual([
    ['update:current', [['']]],
    ['change', [[['广东省', '东莞市']]]],
    ['update:visible', [[false]]],
  ])
  // The form may have entered the city's name for the district.
  await picker.setProps({ visible: false, value: ['广东省', '东莞市', '东莞市'] })
  await picker.setProps({ visible: true })
  await settled()
  expect(tabs()).toEqual(['广东省', '东莞市'])

  let answer = (_: ApiReply<Choice[]>) => {}
  vi.spyOn(area, 'list').mockImplementationOnce(() => new Promise(resolve => (answer = resolve)))
  await pick('中山市')
  await pick('广州市')
  answer({ msg: 1, data: [] })
  await settled()
  expect([tabs(), picker.emitted('change')]).toEqual([['广东省', '广州市', '请选择'], [expect.anything()]])
})

test('a failed level can be tried again', async () => {
  const list = vi.spyOn(area, 'list').mockRejectedValueOnce(new Error('offline'))
  const { picker, column } = await open({})
  expect(column()).toEqual([])
  list.mockRestore()
  await picker.get('.state button').trigger('click')
  await settled()
  expect(column()).toContain('福建省')
})

test('a choice can be taken back only where that is offered and there is one', async () => {
  expect((await open({ value: ['福建省'] })).picker.find('.none').exists()).toBe(false)
  expect((await open({ clear: true })).picker.find('.none').exists()).toBe(false)
  const { picker } = await open({ clear: true, value: ['福建省', '漳州市'], level: 2 })
  await picker.get('.none').trigger('click')
  expect(picker.emitted()).toMatchObject({
    'update:current': [['']],
    change: [[[]]],
    'update:visible': [[false]],
  })
})
