import { pinyin } from 'pinyin-pro'

/** Signs and surnames that are said otherwise than the dictionary has it. */
const inNames: Record<string, string> = {
  少: 'shào',
  岗: 'gāng',
  媛: 'yuán',
  嬛: 'huán',
  裳: 'cháng',
}
const surnames: Record<string, string> = { 种: 'chóng', 佴: 'nài', 宁: 'níng', 单于: 'chán yú' }

/** The sound of each sign in a given name, or in a surname. */
export const givenNameReadings = (name: string) => [...name].map(sign => inNames[sign] ?? pinyin(sign))
export const surnameReadings = (name: string) =>
  (surnames[name] ?? pinyin(name, { surname: 'head' })).split(' ')
