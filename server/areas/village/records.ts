import type { Whole } from '@/types/common'
import type { VillageCorrection, VillageImage, VillageRecord, VillageRow } from '@/types/village'
import { isWebAddress } from '@/utils/check'
import { forgetIdsWithAccount, forgetRowsWithAccount } from '../../base/closing'
import { refuse, type Call } from '../../base/operations'
import { mendOnce, table, type Database, type Row } from '../../base/records'
import { villageAt } from '../../base/regions'
import { sentFile } from '../../base/uploads'
import { sampleMemberId } from '../../sample/members'
import { filmPath } from '../film'
import { samples, type SampleVillage } from './samples'

/** A village that the gazetteer has been told about. All others have the name and place of their region alone. */
export interface Entry extends Omit<VillageRecord, 'id' | 'isAdmin'>, Row {
  villageId: number
  /** The lineage that lives there; 0 where that is not known. */
  clanId: number
  /** The member whose descendants live there; 0 where the whole lineage does. */
  headId: number
  managers: number[]
  hot: number
}

const image = (url: string): VillageImage => ({ url, type: 'image', poster: '', width: 690, height: 389 })

const ADDRESS = 500

type Media = Partial<Pick<VillageRecord, 'cover' | 'vrCover' | 'video' | 'images'>>

const filesOf = ({ cover, vrCover, video, images }: Media) => [
  cover,
  vrCover,
  video?.url,
  video?.poster,
  ...(images ?? []).map(({ url }) => url),
]

/** Whether a VR scene can be opened: one of this server, which is kept as its path, or any web page. */
export const isScene = (address: string) => address.startsWith('/') || isWebAddress(address)

function sentScene({ input, origin }: Call) {
  const address = String(input.vr ?? '').trim()
  if (address.length > ADDRESS) refuse('VR地址过长')
  if (address && !isScene(address)) refuse('VR地址无效，请填写以https://开头的完整网址')
  return address.startsWith(`${origin}/`) ? address.slice(origin.length) : address
}

const MOST_IMAGES = 100

/** The pictures, video and VR scene that were sent with a village or its correction, which had some already. */
export function sentMedia(call: Call, ...earlier: Media[]) {
  const { input } = call
  const known = earlier.flatMap(filesOf)
  const file = (address: unknown) => sentFile(call, address, known)
  const video = input.video as VillageRecord['video']
  const images: (VillageImage | null)[] = Array.isArray(input.images) ? input.images : []
  if (images.length > MOST_IMAGES) refuse(`轮播图最多${MOST_IMAGES}张`)
  return {
    cover: file(input.cover),
    video: video ? { url: file(video.url), poster: file(video.poster) } : null,
    images: images.flatMap(sent => (sent?.url ? [image(file(sent.url))] : [])),
    vr: sentScene(call),
    vrCover: file(input.vrCover),
  }
}

const headIdOf = (head?: string) => (head && sampleMemberId(head)) || 0

function entryOf(
  { land, photos = [], film, hasVr, managers = [], clanId = 0, head, ...texts }: SampleVillage,
  i: number,
): Entry {
  const picture = i ? `/images/sample/village-${land}-${i}.png` : '/images/village/gutang.png'
  const poster = i ? `/images/sample/village-moving-${land}-${i}.png` : '/images/village/gutang-moving.png'
  const {
    id: villageId,
    otherName = '',
    areaSize = '',
    location = '',
    celebrity = '',
    description = '',
  } = texts
  return {
    ...villageAt(villageId)!,
    id: i + 1,
    villageId,
    clanId,
    headId: headIdOf(head),
    managers,
    hot: texts.hot,
    otherName,
    areaSize,
    location,
    celebrity,
    description,
    cover: picture,
    video: { url: film ? filmPath(film) : '', poster },
    images: [picture, ...photos.map(name => `/images/sample/photo-${name}-wide.png`)].map(image),
    vr: hasVr ? `/vr/village?picture=${picture.slice('/images/'.length, -'.png'.length)}` : '',
    vrCover: picture,
  }
}

export const entries = table<Entry>('villages', () => samples.map(entryOf))

/** Older records name the head of a branch, which somebody may have corrected since. */
mendOnce(
  'villages: the heads of their branches',
  db => db(entries).all as (Entry & { branch?: string })[],
  entry => {
    delete entry.branch
    entry.headId ??= headIdOf(samples.find(({ id }) => id === entry.villageId)?.head)
  },
)

/** Users who looked at a village, the latest last. */
export const looks = table<Row & { userId: number; villageId: number }>('villageLooks', () => [])

export interface CorrectionRow extends Omit<Whole<VillageCorrection>, 'id' | 'userName'>, Row {
  villageId: number
  userId: number
  createTime: string
  status: -1 | 0 | 1
}

export const corrections = table<CorrectionRow>('villageCorrections')

forgetRowsWithAccount(looks, corrections)
forgetIdsWithAccount(entries, 'managers')

const blank = { otherName: '', areaSize: '', location: '', celebrity: '', description: '' }

/** A village of the regions, with whatever the gazetteer has of it. */
export function openVillage(db: Database, villageId: number): Entry {
  const known = db(entries).find(row => row.villageId === villageId)
  if (known) return known
  const place = villageAt(villageId) ?? refuse('没有找到该村庄')
  const pictures = { cover: '', video: null, images: [], vr: '', vrCover: '' }
  return { ...place, ...blank, ...pictures, id: 0, villageId, clanId: 0, headId: 0, managers: [], hot: 0 }
}

const managesVillage = ({ signedIn, user }: Call, { managers }: Entry) =>
  signedIn && managers.includes(user.id)

/** The village, for one of its managers. */
export function openManaged(call: Call, villageId: number): Entry {
  const village = openVillage(call.db, villageId)
  return managesVillage(call, village) ? village : refuse('只有村庄管理员可以操作', 405)
}

/** Pages of this server are kept without its address, which may change. */
export const sceneAddress = ({ origin }: Call, vr = '') => (vr.startsWith('/') ? origin + vr : vr)

export function villageRow(call: Call, village: Entry): VillageRow {
  const { id: _, villageId, clanId: __, headId: ___, managers: ____, ...record } = village
  return {
    ...record,
    id: villageId,
    vr: sceneAddress(call, record.vr),
    isAdmin: managesVillage(call, village),
    ranking: call.db(entries).where(({ hot }) => hot > village.hot).length + 1,
  }
}
