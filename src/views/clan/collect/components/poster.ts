import { BuildConfig } from '@/config'
import { linesOf, loadPicture, penOf, type Pen } from '@/platform/canvas'
import type { CollectCampaign } from '@/types/collect'
import { appImage, noPhoto } from '@/utils/images'

/** Draws the pictures with which a campaign is sent to relatives. */

function write(pen: Pen, text: string, x: number, y: number, font: string, colour: string, width?: number) {
  pen.font = `${font} sans-serif`
  pen.fillStyle = colour
  pen.fillText(text, x, y, width)
}

/** The appeal, as the card that is shared. */
export async function drawAppeal(canvas: HTMLCanvasElement, { title, description }: CollectCampaign) {
  const ground = await loadPicture(appImage('share/caiding_bg.png'))
  const { pen, width, height } = penOf(canvas)
  pen.drawImage(ground, 0, 0, width, height)
  const room = width - 40
  pen.font = '16px sans-serif'
  linesOf(pen, description, room, 5).forEach((line, i) =>
    write(pen, line, 20, 80 + 26 * i, '16px', '#333', room),
  )
  pen.textAlign = 'right'
  write(pen, `发起人：${title}`, width - 20, 239, '14px', 'rgba(51,51,51,.63)', room)
}

interface Invitation {
  photo: string | null
  nickName: string
  projectName: string
  branch: string
  /** Family, lineage and collector, joined by commas. */
  scene: string
}

/** The poster with the code that opens the registration of one lineage. */
export async function drawInvitation(
  canvas: HTMLCanvasElement,
  invitation: Invitation,
  isWanted: () => boolean,
) {
  const faceless = () => loadPicture(noPhoto)
  const [ground, photo, frame, code] = await Promise.all([
    loadPicture(appImage('share/bg.png')),
    invitation.photo ? loadPicture(invitation.photo).catch(faceless) : faceless(),
    loadPicture(appImage('share/code_kuang.png')),
    loadPicture(
      `${BuildConfig.baseUrl}/app/api/qrcode/weixin/clan/collect/stream/${encodeURIComponent(invitation.scene)}`,
    ),
  ])
  if (!isWanted()) return
  const { pen, width: w, height: h } = penOf(canvas)
  pen.drawImage(ground, 0, 0, w, h)
  pen.save()
  pen.beginPath()
  pen.arc(w / 2, 0.05 * h + 0.07 * w, 0.07 * w, 0, 2 * Math.PI)
  pen.clip()
  pen.drawImage(photo, 0.43 * w, 0.05 * h, 0.14 * w, 0.14 * w)
  pen.restore()
  pen.textAlign = 'center'
  const room = w - 40
  write(pen, invitation.nickName, w / 2, 0.23 * h, '18px', '#333', room)
  write(pen, `我发起了《${invitation.projectName}》采丁`, w / 2, 0.28 * h, '14px', 'rgba(51,51,51,.63)', room)
  // On a wide and low screen the code would reach into the words below it.
  const size = Math.min(w, 0.78 * h)
  pen.drawImage(frame, w / 2 - 0.28 * size, 0.32 * h, 0.56 * size, 0.56 * size)
  pen.drawImage(code, w / 2 - 0.25 * size, 0.34 * h, 0.51 * size, 0.51 * size)
  write(pen, 'Qarvel小程序采丁', w / 2, 0.79 * h, '20px', '#333', room)
  write(pen, '长按识别二维码访问', w / 2, 0.835 * h, '14px', '#767676', room)
  if (invitation.branch) write(pen, `分支：${invitation.branch}`, w / 2, 0.91 * h, '20px', '#3665ae', room)
}
