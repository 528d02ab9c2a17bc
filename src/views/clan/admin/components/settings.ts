import type { ClanSettings, MemberTextKey } from '@/types/clan'

/** The optional texts of the member forms. */
export const memberFields: { value: MemberTextKey; label: string }[] = [
  { value: 'education', label: '履历' },
  { value: 'hometown', label: '祖居地' },
  { value: 'birthPlace', label: '出生地' },
  { value: 'habitationDetail', label: '现居地' },
  { value: 'sideRemark', label: '纲注' },
  { value: 'titles', label: '头衔' },
  { value: 'identity', label: '身份' },
  { value: 'preface', label: '前注' },
  { value: 'remark', label: '后注' },
  { value: 'remark2', label: '后传' },
  { value: 'song', label: '赞词' },
  { value: 'nameRemark', label: '名注' },
  { value: 'bei', label: '字辈' },
]

/** Spouses have no generation character of this lineage, nor a note on it. */
export const spouseFields = memberFields.filter(({ value }) => value !== 'nameRemark' && value !== 'bei')

/** The four switches for how months and numbers are written. */
export const dateWords = [
  { key: 'showChineseJanuary', label: '【一月】显示为【正月】' },
  { key: 'showChineseNovember', label: '【十一月】显示为【冬月】' },
  { key: 'showChineseDecember', label: '【十二月】显示为【腊月】' },
  { key: 'showChineseTwenty', label: '【二十】显示为【廿】' },
] as const

/** Stands for a format that the user types. */
export const CUSTOM = 'custom'

/** The server fills in the parts in braces. */
export const dateFormats = [
  { value: '', label: '按录入原样显示' },
  { value: '{公历年}{公历月}{公历日}', label: '一八九八年一月七日' },
  { value: '{公历年}{农历月}{农历日}', label: '一八九八年正月初七' },
  { value: '{帝王号+年号}{农历月}{农历日}', label: '光绪二十四年正月初七' },
  { value: '{帝王号}{花甲}年{农历月}{农历日}', label: '光绪戊戌年正月初七' },
  { value: '{朝}{帝王号+年号2}{花甲}{农历月}{农历日2}', label: '清光绪二十四年戊戌正月初七' },
  { value: '{帝王号}{花甲}({数字年})年{农历月}{农历日}', label: '光绪戊戌(1898)年正月初七' },
  { value: '{数字年}年{数字月}{数字日}', label: '1898年01月07日' },
  { value: CUSTOM, label: '自定义' },
]

export const isPreset = (format: string) =>
  format !== CUSTOM && dateFormats.some(({ value }) => value === format)

export const choices = [
  { key: 'deathWord', title: '默认过世关键字', options: ['卒于', '殁于', '故于', '逝于'], columns: 4 },
  { key: 'defaultWifeRelation', title: '默认娶妻配偶关系', options: ['娶', '配', '妣'], columns: 4 },
  { key: 'defaultHusbandRelation', title: '默认出嫁配偶关系', options: ['嫁', '配', '适'], columns: 4 },
  {
    key: 'realNameKey',
    title: '常用名表示方式',
    options: [
      { value: '又名', label: '又名 (又名XX)' },
      { value: '名', label: '名 (名XX)' },
    ],
    columns: 2,
  },
  {
    key: 'rankingType',
    title: '默认子女排行方式',
    options: [
      { value: 1, label: '混合排行 (长子/次女/三子/四女)' },
      { value: 2, label: '独立排行 (长子/次子,长女/次女)' },
    ],
    columns: 1,
  },
  {
    key: 'languageConvert',
    title: '简繁转换',
    options: [
      { value: 1, label: '转繁体' },
      { value: 2, label: '转简体' },
      { value: 0, label: '不转换' },
    ],
    columns: 3,
  },
  {
    key: 'languageConvertTarget',
    title: '简繁转换内容',
    options: [
      { value: 1, label: '全部内容' },
      { value: 2, label: '仅谱名' },
    ],
    columns: 2,
  },
] as const satisfies readonly { key: keyof ClanSettings; title: string; options: unknown; columns: number }[]
