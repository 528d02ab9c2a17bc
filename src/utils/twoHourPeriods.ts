export interface TwoHourPeriod {
  name: string
  value: string
}

/** The twelve periods of a day. The first two digits of a period are the hour at which it begins. */
export const twoHourPeriods: TwoHourPeriod[] = [
  { name: '子时', value: '23:00-00:59' },
  { name: '丑时', value: '01:00-02:59' },
  { name: '寅时', value: '03:00-04:59' },
  { name: '卯时', value: '05:00-06:59' },
  { name: '辰时', value: '07:00-08:59' },
  { name: '巳时', value: '09:00-10:59' },
  { name: '午时', value: '11:00-12:59' },
  { name: '未时', value: '13:00-14:59' },
  { name: '申时', value: '15:00-16:59' },
  { name: '酉时', value: '17:00-18:59' },
  { name: '戌时', value: '19:00-20:59' },
  { name: '亥时', value: '21:00-22:59' },
]
