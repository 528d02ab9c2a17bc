import type { CollectConfig, CollectField } from '@/types/collect'

/** The fields that a campaign can ask for beside names and relations. */

const both = (name: string, value: string) => ({ name, value, forms: ['fields', 'spouses'] })

export const collectFields: (CollectField & { forms: string[] })[] = [
  both('常用名', 'realName'),
  both('别名', 'otherName'),
  both('出生日期', 'birthData'),
  { name: '父亲', value: 'fatherName', forms: ['spouses'] },
  both('学校', 'school'),
  both('学历', 'education'),
  both('单位', 'major'),
  both('职位', 'job'),
  both('是否健在', 'status'),
  both('逝世日期', 'deathData'),
  both('享年', 'lifeTime'),
  both('葬地', 'grave'),
  both('简介', 'introduction'),
  { name: '祖居地', value: 'hometown', forms: ['fields'] },
  both('出生地', 'birthPlace'),
  both('现居地', 'habitation'),
  both('赞词', 'song'),
  both('备注', 'remarkText'),
]

const usual = 'realName birthData education status deathData lifeTime grave introduction'.split(' ')

/** The fields with these keys, in their order. Unknown keys are left out. */
export const fieldsOf = (keys: string[]): CollectField[] =>
  keys.flatMap(key => {
    const field = collectFields.find(({ value }) => value === key)
    return field ? [{ name: field.name, value: key }] : []
  })

export const usualFields = () => fieldsOf(usual)

/** The fields of a form. An empty list means none; only a missing one means the usual fields. */
export const chosenFields = (config: CollectConfig | null | undefined, form: keyof CollectConfig) =>
  config?.[form] ? fieldsOf(config[form].map(({ value }) => value)) : usualFields()

declare module '@/utils/events' {
  interface AppEvents {
    /** The fields for the relatives were chosen. */
    'collect-config-chosen': CollectConfig
  }
}
