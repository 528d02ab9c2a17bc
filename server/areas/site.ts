import type { Operations } from '../base/operations'
import { escapeHtml, webPage } from '../base/webPage'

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

/** Tutorials, by the name of their page. */
const lessons: Record<string, [title: string, ...paragraphs: string[]]> = {
  '7671': [
    '从零开始建立族谱',
    '在首页点“创建家族”，填写姓氏、始迁祖和地区，族谱就建好了。第一位族员是始祖，之后的人都从他往下添加。',
    '点族谱中的任何一人，再选“添加儿子”“添加女儿”或“添加配偶”。排行会自动排好，也可以自己填写。',
    '一时不清楚的生卒年月可以先空着，日后随时补上。',
  ],
  '7672': [
    '请族人一起修谱',
    '管理员在“家族管理”中添加协作员，并指定他负责的房支。协作员只能修改自己那一支，不会动到别人的资料。',
    '族人发现错漏，可以点开那位族员提交“纠错”，由管理员核对后采纳。',
  ],
  '7674': [
    '怎样采集族人资料',
    '先发起一次采丁，写明截止日期，再把链接转发到家族群。',
    '每户由一位户主登记，依次填写配偶和子女。填写到一半可以先保存，下次接着填。',
    '管理员核对各户资料后，将其并入族谱中对应的房支。',
  ],
}

const article = ([title, ...lines]: [string, ...string[]]) =>
  webPage(title, `<h1>${escapeHtml(title)}</h1>${lines.map(line => `<p>${escapeHtml(line)}</p>`).join('')}`)

export default {
  ...Object.fromEntries(
    Object.entries(pages).map(([name, page]) => [`GET /${name}.html`, () => article(page)]),
  ),
  'GET /school.html': () => {
    const links = Object.entries(lessons).map(
      ([name, [title]]) => `<a href="/school/${name}.html">${escapeHtml(title)}</a>`,
    )
    return webPage('修谱教程', `<h1>修谱教程</h1>${links.join('')}`)
  },
  'GET /school/:page': ({ text }) => {
    const name = text('page').replace(/\.html$/, '')
    return Object.hasOwn(lessons, name)
      ? article(lessons[name]!)
      : webPage('修谱教程', '<p>没有找到这篇教程</p>')
  },
  // The site's large fonts are not here. Pages go on with the phone's own.
  'GET /font/:file': () => new Response(null, { status: 204 }),
} satisfies Operations
