import type { NameTestResult } from '@/types/named'
import { appImage } from '@/utils/images'

/** The words of a name's report. */

const verdicts: Record<string, string> = {
  优: '音律优美，读音朗朗上口，适合起名。',
  中: '音律自然，读音流畅，适合起名。',
  差: '音律欠佳，读音平淡，不建议用于起名。',
}

export function soundText({ fullName, fullNamePinyin, details: { tone } }: NameTestResult) {
  const verdict = verdicts[tone.level] ?? ''
  return `${fullName.join('')}读音是 ${fullNamePinyin.join(' ')}，声调为：${tone.tone.join('-')}，${verdict}`
}

export function hexagramText({ fullName, details: { gua } }: NameTestResult) {
  const { shanggua, xiagua, guaShengke } = gua
  return `${fullName.join('')}的姓名本卦为周易卦象${gua.gua.name}卦（${gua.gua.anotherName}），体卦${shanggua.name}${shanggua.wuxing}，用卦${xiagua.name}${xiagua.wuxing}，体卦${guaShengke}用卦。`
}

/** The middle column of the five grids: the characters with their strokes, and a 1 where the name is short. */
export function gridColumn({ fullName, fullNameStrokes, familyName }: NameTestResult): string[] {
  const rows = fullName.map((character, i) => `${character} ${fullNameStrokes[i]}`)
  if (rows.length === 2) return ['1', ...rows, '1']
  if (rows.length === 3) return [...familyName].length === 1 ? ['1', ...rows] : [...rows, '1']
  return rows.length === 4 ? rows : []
}

const grids = [
  ['tiange', '天格'],
  ['renge', '人格'],
  ['dige', '地格'],
  ['waige', '外格'],
  ['zongge', '总格'],
] as const

/** The grids that have a luck. */
export const gridRows = ({ details: { wuge } }: NameTestResult) =>
  grids
    .map(([key, name]) => ({
      name,
      number: wuge[key],
      luck: wuge[`${key}Jixiong`],
      text: wuge[`${key}Significance`],
    }))
    .filter(({ luck }) => luck && luck !== '无')

const animals: Record<string, string> = {
  龙: 'long',
  鸡: 'ji',
  猪: 'zhu',
  猴: 'hou',
  牛: 'niu',
  狗: 'gou',
  虎: 'hu',
  蛇: 'she',
  马: 'ma',
  兔: 'tu',
  鼠: 'shu',
  羊: 'yang',
}
export const animalPicture = (name: string) =>
  Object.hasOwn(animals, name) ? appImage(`luck/img_${animals[name]}.png`) : ''
