import { api } from '@/api'
import { BuildConfig } from '@/config'
import { device } from '@/platform/device'
import { feedback, type UpdateOffer } from '@/platform/feedback'
import { launchOptions } from '@/platform/launch'
import { privacy as consent } from '@/platform/privacy'
import { useBaseStore } from '@/store/modules/base'
import type { ApiRefusal, ApiReply } from '@/types/common'
import { $cache } from '@/utils/cache'
import { delay } from '@/utils/delay'
import { $navigate } from '@/utils/navigate'
import { $prompt } from '@/utils/prompt'
import { clientIdWithin } from '@/utils/push'
import { referralOf } from '@/utils/referral'
import { messageOf } from '@/utils/reply'
import { httpWrapper } from '@/utils/request'
import { session } from '@/utils/session'
import { PRIVACY } from './routes'

/** These pages sign in by themselves. */
const OWN_SIGN_IN = ['/pages/account/debug', '/pages/account/h5-auto']
const LIMIT = 10_000

let firstRun = true

const visitor = () => httpWrapper.post('/user/platform', null, { auth: false, quiet: true })

/** Keeps the referral that the app was opened with, until an account can join it. */
function setAgentParam() {
  const referral = referralOf(launchOptions.query.scene)
  if (referral) $cache.set('shareId', referral, true)
}

function privacy(path: string) {
  if (!consent.agreed() && path !== PRIVACY) $navigate.launch(PRIVACY)
}

interface CurrentVersion {
  versionCode: number
  versionName: string
}

/** Asks for a newer version; with `tellOutcome` the user also hears that there is none. */
async function getServerNo(
  { versionCode, versionName }: CurrentVersion,
  tellOutcome = false,
  onNewer: (version: UpdateOffer) => void = () => {},
) {
  const reply = await httpWrapper.get<ApiReply<UpdateOffer | null>>(
    '/data/version',
    { code: versionCode, name: versionName, platform: device.info.osName },
    { auth: false, quiet: !tellOutcome },
  )
  if (reply.msg === 1 && reply.data?.url) onNewer(reply.data)
  else if (tellOutcome) $prompt.toast(reply.msg === 1 ? '已是最新版本' : reply.msbox)
}

/** Looks for an update and offers it. */
export const checkUpdate = (tellOutcome = false) =>
  getServerNo(
    { versionCode: BuildConfig.versionCode, versionName: BuildConfig.version },
    tellOutcome,
    version => (feedback.update = version),
  )

function version() {
  if (BuildConfig.isOsgVersion === 1 && !session.hasLogin) return
  checkUpdate().catch(() => {})
}

/** Keeps the app from starting until the user tries again, or goes on without the account that the server refuses. */
function refuse(reply: ApiReply<unknown> | ApiRefusal, hasAccount: boolean): never {
  const signOut = () => {
    session.forget()
    feedback.launchFailed?.()
  }
  const text = messageOf(reply) || '登录失败，请重试'
  feedback.launchFault = { text, ...(hasAccount && { signOut }) }
  throw new Error('refused')
}

/** Holds an account: the stored one, when the server still knows it, else the guest's. */
async function auth(path: string) {
  if (OWN_SIGN_IN.includes(path)) return
  const shareId = $cache.get<string>('shareId', true)
  const stored = session.stored()
  if (stored?.token && useBaseStore().isLocal) {
    // For trying the app with an account that the server need not know.
    session.login(stored)
  } else if (stored?.token) {
    const reply = await api.user.check2(await clientIdWithin(2000), stored.token)
    if (!session.user && session.stored()?.token === stored.token) refuse(reply, true)
    // Else the guest's home would look as if all families were gone.
    if (reply.msg === 401) $prompt.toast({ title: '登录已失效，请重新登录', duration: 3000 })
    if (session.hasLogin && shareId) api.agent.join(shareId).catch(() => {})
  }
  if (!session.user) {
    const guest = await api.user.loginGuest()
    if ('msg' in guest) refuse(guest, false)
    // Somebody may have signed in while the guest's answer was on its way.
    if (!session.user) session.hold(guest)
  }
}

async function run(path: string) {
  if (firstRun) {
    // The start waits for nothing that it does not read.
    visitor().catch(() => {})
    setAgentParam()
  }
  privacy(path)
  version()
  await auth(path)
  firstRun = false
}

/** Tries until the app can start. Once that has failed or takes long, the user sees so and says when to try again. */
async function attempt(path: string) {
  for (;;) {
    feedback.launchFault = null
    const steps = run(path).then(
      () => true,
      error => (console.error('launch', error), false),
    )
    if ((await Promise.race([steps, delay(LIMIT)])) || session.user) return
    const retry = new Promise<false>(resolve => (feedback.launchFailed = () => resolve(false)))
    // An answer that comes late still counts.
    const ready = await Promise.race([retry, steps.then(done => done || retry)])
    feedback.launchFailed = null
    if (ready) return
  }
}

let running: Promise<void> | undefined

/** The launch steps, once at a time: a navigation that comes meanwhile waits for the same run. */
export const prepare = (path: string) => (running ??= attempt(path).finally(() => (running = undefined)))
