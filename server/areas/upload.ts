import { forUsers, ok, refuse, type Operations } from '../base/operations'
import { giveFile, pictureSize, saveFile } from '../base/uploads'

export default {
  'POST /file2/upload': forUsers(async call => {
    const [picture] = call.files
    if (!picture?.size) refuse('没有收到文件')
    const size = await pictureSize(picture)
    const path = await saveFile(call, picture)
    return ok({ file: { path, cover: path, ...size } })
  }),
  'POST /upload': forUsers(async call => {
    const path = await saveFile(call)
    return { msg: 1, path, cover: call.int('fileType') === 1 ? '/images/sample/photo-sea-wide.png' : '' }
  }),
  'GET /uploads/:name': giveFile,
} satisfies Operations<object, 'POST /file2/upload' | 'POST /upload' | 'GET /uploads/:name'>
