import type { DatePickerValue } from '@/types/date'
import type { BirthMoment, NameRecord, NameTestForm, NamingForm } from '@/types/named'
import { isChinese, isEmpty } from '@/utils/check'
import { twoHourPeriods } from '@/utils/twoHourPeriods'

/** The fields about the birth in both forms. */
export type Birth = BirthMoment & { city: number; sex: number }

export const newBirth = (): Birth => ({
  calendarType: 0,
  year: 0,
  month: 0,
  day: 0,
  hour: 0,
  minute: 0,
  second: 0,
  city: 0,
  sex: 0,
})

/** Takes over a picked date. Without a two-hour period the earlier hour stays. */
export function takeDate(form: BirthMoment, { type, year, month, day, time }: DatePickerValue) {
  Object.assign(form, { calendarType: type - 1, year, month, day })
  const period = twoHourPeriods.find(({ name }) => name === time)
  if (period) form.hour = Number(period.value.slice(0, 2))
}

/** The first part of the birth that is still missing. */
export function birthFault(birthday: DatePickerValue | null, { city }: Pick<Birth, 'city'>) {
  if (!birthday) return '请选择出生时间'
  if (!birthday.year) return '请选择出生年份'
  if (!birthday.month) return '请选择出生月份'
  if (!birthday.day) return '请选择出生日'
  return city ? '' : '请选择出生地点'
}

/** The fault in a full name whose surname has so many characters. `clear` empties the field. */
export function nameFault(name: string, surname: 1 | 2): { text: string; clear?: boolean } | null {
  if (isEmpty(name)) return { text: '请输入姓名' }
  if (!isChinese(name)) return { text: '姓名请输入汉字', clear: true }
  const kind = surname === 1 ? '单姓' : '复姓'
  if (name.length < surname + 1) return { text: `${kind}名字最少输入${surname + 1}个汉字` }
  if (name.length > surname + 2) return { text: `${kind}名字最多输入${surname + 2}个汉字` }
  return null
}

/** The fault in a surname for which names are to be proposed, maybe with a given character in their middle. */
export function surnameFault(name: string, middle = ''): { text: string; clear?: boolean } | null {
  if (isEmpty(name)) return { text: '请输入姓氏' }
  if (!isChinese(name)) return { text: '姓氏请输入汉字', clear: true }
  if (name.length > 2) return { text: '姓氏最多输入2个汉字' }
  return middle && name.includes(middle) ? { text: '中间字不能与姓氏相同' } : null
}

/** A form rides in the address of the page that answers it. */
export const pathWith = (page: 'cm-detail' | 'qm-detail', form: NameTestForm | NamingForm) =>
  `/luck/${page}?form=${encodeURIComponent(JSON.stringify(form))}`

/** The form in an address; null when there is none. Links from outside may be encoded twice. */
export function formOf<F extends NameTestForm | NamingForm>(text = ''): F | null {
  for (const read of [() => text, () => decodeURIComponent(text)])
    try {
      const form: unknown = JSON.parse(read())
      if (form && typeof form === 'object' && 'familyName' in form) return form as F
    } catch {
      // Tried again decoded, and then given up.
    }
  return null
}

/** The six numbers of "1990-05-03 08:00:00". */
export const momentOf = (birthday: string) => birthday.split(/[- :]/).map(Number)

/** The test of a name whose birth is known by the solar calendar. It stands in no record. */
export function testAgain(
  { familyName, name, sex, cityId }: Pick<NameRecord, 'familyName' | 'name' | 'sex' | 'cityId'>,
  [year = 0, month = 0, day = 0, hour = 0, minute = 0, second = 0]: number[],
): NameTestForm {
  return {
    familyName,
    name: name ?? '',
    calendarType: 0,
    year,
    month,
    day,
    hour,
    minute,
    second,
    city: cityId,
    sex: sex === '男性' ? 0 : 1,
    isFromRecord: true,
  }
}

declare module '@/utils/events' {
  interface AppEvents {
    /** A name was tested, or names were proposed: the records have grown. */
    'ceming-log-add': void
    'qiming-log-add': void
  }
}
