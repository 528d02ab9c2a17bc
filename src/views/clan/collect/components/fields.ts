import type { CollectConfig, CollectField } from '@/types/collect'

/** What a campaign can ask of its relatives beside names and relations. */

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

/** Those with these keys, in their order. What is unknown is left out. */
export const fieldsOf = (keys: string[]): CollectField[] =>
  keys.flatMap(key => {
    const field = collectFields.find(({ value }) => value === key)
    return field ? [{ name: field.name, value: key }] : []
  })

export const usualFields = () => fieldsOf(usual)

/** What a form shows; an empty list is a choice, only a missing one means the usual fields. */
export const chosenFields = (config: CollectConfig | null | undefined, form: keyof CollectConfig) =>
  config?.[form] ? fieldsOf(config[form].map(({ value }) => value)) : usualFields()

declare module '@/utils/events' {
  interface AppEvents {
    /** What the relatives shall fill in was chosen. */
    'collect-config-chosen': CollectConfig
  }
}
