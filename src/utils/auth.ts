import { launchOptions } from '@/platform/launch'
import { weixinCode } from '@/platform/weixin'
import type { ApiReply } from '@/types/common'
import type { UserRecord } from '@/types/user'
import { delay } from './delay'
import { $prompt } from './prompt'
import { httpWrapper } from './request'
import { session } from './session'
import { check, getPath, toLogin, waitLogin } from './sign-in'

/** A web view without the full app behind it. */
const SINGLE_PAGE = 1154
const CODE_TRIES = 5

let failures = 0

async function authorize(): Promise<string | null> {
  for (let tries = 0; tries < CODE_TRIES; tries++) {
    const code = await weixinCode().catch(() => null)
    if (code) return code
    await delay(500)
  }
  return null
}

/** Signs in through WeChat. Resolves with the server's reply, or with nothing when it gives up. */
async function wxlogin(sceneId = '', share = ''): Promise<ApiReply<UserRecord> | undefined> {
  $prompt.loading('登录中')
  try {
    if (launchOptions.scene === SINGLE_PAGE) {
      $prompt.hideLoading()
      $prompt.toast({
        title: '当前页面无法显示，请点击右下角 “进入小程序” 按钮查看',
        icon: 'none',
        duration: 3000,
        mask: false,
      })
    }
    const code = await authorize()
    if (!code) return undefined
    const reply = await httpWrapper.get<ApiReply<UserRecord>>(
      '/user/login/wx',
      { code, zqSceneId: sceneId, share },
      { auth: false, loading: false },
    )
    if (reply.msg === 1) {
      session.login(reply.data)
      return reply
    }
    if (++failures > 1) return undefined
    $prompt.toast({ title: '登录失败,3秒后重新尝试', icon: 'none', duration: 3000 })
    await delay(3000)
  } finally {
    $prompt.hideLoading()
  }
  return wxlogin(sceneId, share)
}

/** Who is signed in, and the way to the sign-in page. */
export const $auth = {
  check,
  toLogin,
  getPath,
  waitLogin,
  delay,
  setUserInfo: async (user: UserRecord) => session.login(user),
  wxlogin,
}
