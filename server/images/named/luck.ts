/*
 * Maps twelve short names to functions that each draw one character on a ringed round seal, under
 * keys such as "app2/luck/img_shu".
 */
import type { Pictures } from '.'
import { circle, label, svg } from '../shapes'

/** The twelve animals as seals, each with its character. */
const animals: Record<string, string> = {
  ...{ shu: '鼠', niu: '牛', hu: '虎', tu: '兔', long: '龙', she: '蛇' },
  ...{ ma: '马', yang: '羊', hou: '猴', ji: '鸡', gou: '狗', zhu: '猪' },
}

/**
 * The outer call fixes the character; the inner one draws, so nothing is drawn at load.
 */
const seal = (character: string) => () =>
  svg(
    160,
    160,
    circle(80, 80, 76, '#9c2f1c') +
      circle(80, 80, 66, 'none', 'stroke="#fbe9d2" stroke-width="3"') +
      label(80, 110, 84, '#fbe9d2', character, 'font-weight="700"'),
  )

export default Object.fromEntries(
  Object.entries(animals).map(([name, character]) => [`app2/luck/img_${name}`, seal(character)]),
) satisfies Pictures
