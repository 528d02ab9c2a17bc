import { api } from '@/api'
import { copyText } from '@/platform/clipboard'
import { topPage, whenShown } from '@/platform/pages'
import { dial } from '@/platform/phone'
import { NOT_FOUND } from '@/router/routes'
import type { Id } from '@/types/common'
import type { MemorialStyle } from '@/types/member'
import { $auth } from '@/utils/auth'
import { $cache } from '@/utils/cache'
import { delay } from '@/utils/delay'
import { openablePath } from '@/utils/links'
import { $navigate } from '@/utils/navigate'
import { requestPermissions } from '@/utils/permission'
import { $prompt } from '@/utils/prompt'
import { session } from '@/utils/session'

/** Taps that do the same on many pages. */

export const toBackHome = () =>
  $navigate.launch(session.user?.defaultPage === 1 ? '/pages/index/index' : '/pages/mobrin/index')

/** Opens a family: its home for who may see it, else its public page. */
export async function toProjectDetails(id: Id, openHome?: boolean, skipSignIn = false) {
  if (!skipSignIn) await $auth.check()
  $navigate.nav(`${openHome ? '/clan/index' : '/clan/detail'}?id=${id}`)
}

/** The page that shows memorials of a style. */
export const memorialPath = (style: MemorialStyle) =>
  `/sacrifice/${({ 1: 'abstract', 2: 'modern' } as Record<number, string>)[style] ?? 'detail'}`

/** Opens a memorial, or the one of a member, in its own style. */
export async function toSacrificeDetails(id: Id | null = null, memberId: Id | null = null) {
  const page = topPage() ?? null
  const reply = await api.sacrifice.redirect(id, memberId)
  // Whoever went back meanwhile stays there.
  await whenShown(page)
  if (reply.msg !== 1) return $prompt.toast(reply.msbox)
  const { data } = reply
  if (data.vrId) return $navigate.nav(`/sacrifice/tomb-vr2?id=${data.vrId}`)
  const who = data.id > 0 ? `id=${data.id}` : `memberId=${data.memberId}`
  $navigate.nav(`${memorialPath(data.style)}?${who}`)
}

export function toVideo(url: string, poster = '') {
  $cache.set('video-url', url, true)
  $cache.set('video-poster', poster, true)
  $navigate.nav('/pages/other/video')
}

export async function toChat(userId: Id) {
  await $auth.check()
  if (String(session.user?.id) === String(userId)) $prompt.toast('不能和自己发消息')
  else $navigate.nav(`/pages/chat/index?id=${userId}`)
}

/** Opens the page that reports a user to those who run the app. */
export async function toReport(userId: Id) {
  await $auth.check()
  $navigate.nav(`/pages/chat/report?userId=${session.user?.id}&toUserId=${userId}`)
}

export async function callPhone(phone: string) {
  if ((await requestPermissions('CALL_PHONE')) === 1) dial(phone)
}

export async function onCopy(value: unknown, showToast = true) {
  if ((await copyText(String(value))) && showToast) $prompt.success('复制成功')
}

/** Acts on a scanned code: confirms a sign-in elsewhere, or opens a page. Any other text is left alone. */
export async function onScanHandle(text: string) {
  const [, kind, rest = ''] = /^(login|qrvl):\/\/(.+)/s.exec(text) ?? []
  if (!kind) return
  const path =
    kind === 'login'
      ? `/pages/account/scan?code=${encodeURIComponent(rest)}`
      : (openablePath(rest) ?? NOT_FOUND)
  // The scanner has to be gone before another page opens.
  await delay(800)
  $navigate.nav(path)
}
