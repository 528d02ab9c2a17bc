import { filmCover } from '../base/films'
import { forUsers, ok, refuse, type Operations } from '../base/operations'
import { sizeOf } from '../base/pictures'
import { giveFile, saveFile } from '../base/uploads'
import { renewFile } from '../book/editions'

export default {
  'POST /file2/upload': forUsers(async call => {
    const path = await saveFile(call)
    const picture = await call.uploads.blob(call.files[0]!.place)
    const size = (await sizeOf(picture!)) ?? refuse('这个文件不是可以显示的图片，请更换')
    return ok({ file: { path, cover: path, ...size } })
  }),
  'POST /upload': forUsers(async call => {
    const path = await saveFile(call)
    return { msg: 1, path, cover: call.int('fileType') === 1 ? await filmCover(call) : '' }
  }),
  'GET /uploads/:name': async call => {
    await renewFile(call)
    return giveFile(call)
  },
} satisfies Operations<object, 'POST /file2/upload' | 'POST /upload' | 'GET /uploads/:name'>
