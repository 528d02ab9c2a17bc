import { plain, textValue } from '@/components/h-datetime-picker/words'
import type { Whole } from '@/types/common'
import { HallSection, HallType, type HallRecord, type Tablet } from '@/types/hall'
import type { GenerationMember } from '@/types/member'

export type HallForm = Whole<HallRecord>

const newPerson = (sort: 1 | 2): Tablet => ({
  id: 0,
  hallId: 0,
  memberId: 0,
  name: '',
  isMaster: sort === 1 ? 1 : 0,
  photo: '',
  sex: '',
  birthData: null,
  deathData: null,
  lifeTime: '',
  type: HallSection.centre,
  pageNo: 1,
  sort,
})

export const newHall = (firstName: string): HallForm => ({
  id: 0,
  firstName,
  type: HallType.one,
  name: '',
  image: '',
  musicId: 0,
  musicName: '',
  tablets: [newPerson(1)],
})

/** A hall for two may have lost the second person, when that member left the tree. Its form asks for another one. */
export function withBoth(hall: HallForm): HallForm {
  if (hall.type === HallType.two && hall.tablets.length < 2) hall.tablets.push(newPerson(2))
  return hall
}

/** Only a new hall can still become one for more people, or for fewer. */
export function setType(hall: HallForm, type: HallType) {
  if (hall.id) return
  hall.type = type
  if (type !== HallType.two) hall.tablets = hall.tablets.slice(0, 1)
  withBoth(hall)
}

/** A date that somebody else has written, to be corrected as a text. */
const asText = (date: string) => (date ? textValue(date, plain) : null)

/** Takes over what the tree knows of a member. */
export function setPerson(person: Tablet, member: GenerationMember) {
  const { id, fullName, photo, sex, lifeTimeText, birthDate, deathDate } = member
  Object.assign(person, {
    memberId: id,
    name: fullName,
    photo,
    sex,
    lifeTime: lifeTimeText,
    birthData: asText(birthDate),
    deathData: asText(deathDate),
  })
}

/** The first fault in the form. */
export function fault({ id, name, image, type, tablets }: HallForm): string | undefined {
  const length = [...name].length
  if (!image) return '请上传宗祠封面'
  if (!length) return '请输入宗祠名称'
  if (length < 3 || length > 5) return '宗祠名称3~5个字'
  // Those of a hall that exists are settled, and may have left the tree since.
  if (id) return undefined
  const needed = type === HallType.two ? tablets : tablets.slice(0, 1)
  return needed.every(({ memberId }) => memberId) ? undefined : '请选择宗祠人物'
}
