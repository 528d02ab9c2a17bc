import type { Operation, Operations } from '../base/operations'

/** The agreements of the product's web site, in short. */
const pages: Record<string, [title: string, ...paragraphs: string[]]> = {
  userprotocal: [
    'Qarvel用户服务协议',
    '欢迎使用Qarvel。注册或使用本服务，即表示您已阅读并同意本协议。',
    '您对自己录入的族员资料、文字和图片负责，并保证有权发布这些内容。录入在世亲属的资料前，请征得其本人同意。',
    '家族的管理员决定谁可以查看和编辑族谱。请妥善保管您的账号和密码。',
    '购买的谱币、谱书和服务，以页面所示的价格和说明为准。',
  ],
  privacy: [
    'Qarvel隐私政策',
    '我们只收集提供服务所需的信息：您的手机号码、您填写的个人资料和族谱内容。',
    '在世族员的生日等资料，只向家族设置允许的人显示。',
    '您可以随时在“账号管理”中更改绑定的手机号或注销账号。注销后，您的账号数据将被清除。',
  ],
  permission: [
    '应用权限说明',
    '相机：用于拍摄照片、更换头像和扫描二维码。',
    '存储空间：用于上传照片和文件、保存下载的谱书。',
    '位置：用于在发帖、新建家族时填写所在地。',
    '电话：用于拨打客服热线。',
  ],
}

const page =
  (name: string): Operation =>
  () => {
    const [title, ...paragraphs] = pages[name]!
    const html = `<!doctype html><html lang="zh-CN"><meta charset="utf-8">
<meta name="viewport" content="width=device-width"><title>${title}</title>
<style>body{margin:0;padding:28px 22px;color:#222;font:16px/1.9 sans-serif}h1{font-size:20px;text-align:center}</style>
<h1>${title}</h1>${paragraphs.map(text => `<p>${text}</p>`).join('')}</html>`
    return new Response(html, { headers: { 'Content-Type': 'text/html; charset=utf-8' } })
  }

export default Object.fromEntries(
  Object.keys(pages).map(name => [`GET /${name}.html`, page(name)]),
) satisfies Operations
