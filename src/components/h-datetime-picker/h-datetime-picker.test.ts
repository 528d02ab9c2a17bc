import { enableAutoUnmount, mount } from '@vue/test-utils'
import { afterEach, beforeAll, expect, test, vi } from 'vitest'
import type { DatePickerValue } from '@/types/date'
import { today } from '@/utils/today'
import { signInSample, useLocalServer } from '../../../tests/local'
// Fetched before the tests begin: a busy machine takes longer over it than they wait.
import './date-sheet.vue'
import HDatetimePicker from './h-datetime-picker.vue'

const server = useLocalServer()
enableAutoUnmount(afterEach)
beforeAll(() => void signInSample(server))

const value: DatePickerValue = {
  type: 2,
  value: '一九九〇年四月初九',
  year: 1990,
  month: 4,
  day: 9,
  time: '',
  dynasty: '',
  monarch: '',
  showEra: false,
  showYear: false,
  showCycle: false,
  showNumber: false,
}

async function open(date = value) {
  const events: unknown[][] = []
  const picker = mount(HDatetimePicker, {
    attachTo: document.body,
    props: {
      value: date,
      onInput: date => events.push(['input', date]),
      onChange: date => events.push(['change', date]),
    },
  })
  await picker.get('.field').trigger('click')
  await vi.waitFor(() => picker.get('.van-picker'))
  const tap = (text: string) =>
    picker
      .findAll('button, li')
      .find(element => element.text() === text)!
      .trigger('click')
  return { picker, events, tap, field: () => picker.get('.field').text() }
}

test('what is confirmed reaches the page as "input" and then as "change"', async () => {
  const { picker, events, tap, field } = await open()
  await tap('初十')
  await vi.waitFor(() => expect(picker.get('output').text()).toBe('一九九〇年四月初十'))
  await tap('确定')
  const date = { ...value, value: '一九九〇年四月初十', day: 10 }
  await vi.waitFor(() =>
    expect(events).toEqual([
      ['input', date],
      ['change', date],
    ]),
  )
  expect(field()).toBe('(农历) 一九九〇年四月初十')
})

test('the wheel stands on what is picked, also where another year is shorter', async () => {
  const { picker, tap } = await open({ ...value, year: 2020, month: -4, day: 29 })
  const selected = () => picker.findAll('.van-picker-column__item--selected').map(item => item.text())
  expect(selected()).toEqual(['2020年庚子', '闰四月', '廿九', '-'])
  for (const text of ['四月', '三十', '2021年辛丑']) await tap(text)
  await vi.waitFor(() => expect(picker.get('output').text()).toBe('二〇二一年四月廿九'))
  expect(selected()).toEqual(['2021年辛丑', '四月', '廿九', '-'])
})

test('a sheet that lies open over New Year’s Eve keeps its date, and offers the new year', async () => {
  const year = today.value.getFullYear()
  const { picker } = await open({ ...value, year, month: 12, day: 9 })
  const before = picker.get('output').text()
  today.value = new Date(year + 1, 0, 1)
  await vi.waitFor(() => expect(picker.get('ul').text()).toContain(`${year + 1}年`))
  expect(picker.get('output').text()).toBe(before)
})

test('"取消" drops what was picked; the dimmed page does not even close the sheet', async () => {
  const { picker, events, tap, field } = await open()
  await tap('公历')
  await vi.waitFor(() => expect(picker.get('output').text()).toBe('1990年5月3日'))
  expect(field()).toContain('(公历)')
  await picker.get('.van-overlay').trigger('click')
  expect(picker.get('.van-popup').isVisible()).toBe(true)
  await tap('取消')
  await vi.waitFor(() => expect(picker.get('.van-popup').isVisible()).toBe(false))
  expect([events, field()]).toEqual([[], '(农历) 一九九〇年四月初九'])
  await picker.get('.field').trigger('click')
  await vi.waitFor(() => expect(picker.get('output').text()).toBe('一九九〇年四月初九'))
})

test('typing free text is no event of the field', async () => {
  const { picker, events, tap } = await open()
  await tap('自定义')
  await vi.waitFor(() => picker.get('input'))
  await picker.get('input').setValue('约道光年间')
  await picker.get('input').trigger('change')
  expect(events).toEqual([])
})

test('the field is emptied by its cross and by the page', async () => {
  const { picker, events, field } = await open()
  await picker.get('[aria-label=清除日期]').trigger('click')
  expect([events, field()]).toEqual([
    [
      ['input', null],
      ['change', null],
    ],
    '请选择或输入日期',
  ])
  await picker.setProps({ value: { ...value } })
  expect(field()).toContain('一九九〇年')
  await picker.setProps({ value: null })
  expect(field()).toBe('请选择或输入日期')
})
