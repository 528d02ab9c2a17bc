import { pinyin } from 'pinyin-pro'
import type { Replies as QuestionReplies } from '@/api/contactCenter/question'
import type { Replies as FeedbackReplies } from '@/api/feedback'
import type { FeedbackForm, FeedbackType, QuestionRecord } from '@/types/user'
import { forgetRowsWithAccount } from '../../base/closing'
import { forUsers, ok, refuse, type Operations } from '../../base/operations'
import { table, type Row } from '../../base/records'
import { sentPictures } from '../../base/uploads'

const types: FeedbackType[] = ['功能建议', '使用问题', '资料纠错', '账号与支付', '其他'].map((name, i) => ({
  id: i + 1,
  name,
}))

/**
 * The signs of a text's subject: the sounds of its characters, and pairs of neighbours, since most Chinese words are as long. By
 * its sound 密码 is found, too, when somebody has typed 蜜码.
 */
const answers = (
  [
    [
      '怎样创建族谱？',
      '打开“Tavo”，点“立即创建我的家谱”，填写家族名称、姓氏、始迁祖名和地区就可以了。第一位族员是始祖，之后的人都从他往下添加。',
      '创建 族谱',
    ],
    [
      '怎样添加孙子、孙女？',
      '在树谱里点开他们的父亲，选“添加儿子”或“添加女儿”，填上名字后保存。其他资料以后随时可以补。',
      '添加 孙子',
    ],
    [
      '怎样添加配偶（妻子或丈夫）？',
      '在树谱里点开族员，选“添加配偶”，填上名字后保存。点开后没有这个按钮时，请先把右上角的“阅读中”点成“编辑中”。',
      '添加 配偶',
    ],
    [
      '怎样删除族员或配偶？',
      '在树谱里点开族员，选“编辑信息”，再点页面底部的“删除”。他还有子女或配偶时，要先删除他们。',
      '删除 族员/配偶/孙子/父亲/兄弟/姐妹/先人/删除人/人删除',
    ],
    [
      '怎样请亲人一起修谱？',
      '在家族主页点“管理”，打开“协作员管理”，再点“新增协作者”，填写他的手机号，并选定他负责的房支。他登录后就能编辑那一支。',
      '亲人/一起 修谱/邀请',
    ],
    [
      '族谱可以印成纸质书吗？',
      '可以。在家族里打开“族谱”，在做好的谱书旁边点“印刷谱书”，选择装订和纸张，付款后约 15 天送到。',
      '印成',
    ],
    [
      '谱币是什么？怎样充值？',
      '谱币是Qarvel里的通用币，1 谱币等于 1 元。在“我的”页面点“谱币”就能充值。',
      '充值/谱币是/谱币多少',
    ],
    ['忘记密码怎么办？', '在登录页点“忘记密码”，用手机验证码设置新密码。', '忘记/更正/更换/设置 密码'],
    [
      '族员资料写错了，怎样更正？',
      '您有编辑权限时，在树谱里点开族员，选“编辑信息”。没有权限时，选“提交纠正”，由管理员核对。',
      '更正 族员/资料/名字/生日/日期/姓氏/性别/父亲/先人',
    ],
    [
      '别人能看到我家的族谱吗？',
      '由管理员决定。在家族主页点“管理”，打开“隐私设置”，可以只让获得授权的人进来，也可以点“设置密码”，把密码告诉亲人。',
      '别人看到/别人能看到/别人会看到/外人看到/外人能看到 族谱',
    ],
    [
      '怎样更换绑定的手机号？',
      '打开“我的”—“设置”—“账号管理”，点“绑定号码”，用新号码的验证码确认。',
      '更换/更正/绑定 手机号',
    ],
    [
      '怎样注销（删除）账号？',
      '打开“我的”—“设置”—“账号管理”，点“注销账号”，用短信验证码确认。注销后，您的资料会被清空，无法恢复。',
      '注销/删除账号/账号不要',
    ],
    [
      '订单什么时候发货？',
      '商城商品一般 48 小时内发货；印制的族谱要先排版和装订，约 10 天发货。物流可以在<a href="/mall/order">商城订单</a>里查看。',
      '发货/订单到/看到订单/订单在',
    ],
    ['怎样申请退款？', '没有付款的订单可以直接取消。已经付款的，请联系人工客服，由我们为您办理。', '退款'],
    ['优惠券怎么用？', '付款时会自动选用最合适的一张。您也可以在付款页点优惠券，换成另一张。', '优惠券 用'],
    [
      '在哪里看我的收藏？',
      '您收藏的家谱、宗祠和纪念，都在<a href="/mine/favotite">我的收藏</a>里。',
      '收藏 在/看到',
    ],
    [
      '怎样祭祀先人？',
      '打开<a href="/sacrifice/index">纪念馆</a>，选择先人或家族，就可以上香、献花、留言。您祭祀过的先人，在<a href="/sacrifice/history">纪念记录</a>里都能找到。',
      '祭祀',
    ],
    [
      '在哪里看其他村庄的庄志？',
      '打开<a href="/village/hot">热门庄志</a>，点“筛选”选择地区，就能找到那里的村庄。',
      '看到 村庄',
    ],
    [
      '哪里有修谱和民俗的文章？',
      '都在<a href="/content/news-list">资讯</a>里，编辑部常常更新。',
      '民俗/有文章/看到文章',
    ],
    [
      '怎样退出家族？',
      '在家族主页点“家族成员”，找到并点开自己的名字，再点“退出家族”。家族的创建者不能退出。',
      '退出 家族',
    ],
    [
      '怎样退出登录？',
      '打开“我的”—“设置”，点页面底部的“退出登录”。您的资料都会保留，下次用手机号登录就能看到。',
      '退出 登录',
    ],
    ['怎样更换头像和昵称？', '打开“我的”—“个人信息”，点“编辑信息”，换好后保存。', '更换/更正 头像/昵称'],
    [
      '怎样添加父亲、兄弟、姐妹？',
      '兄弟、姐妹从父亲那里添加：在树谱里点开父亲，选“添加儿子”或“添加女儿”。始祖还有父亲时，点开始祖，选“添加父亲”。',
      '添加 父亲/兄弟/姐妹/先人',
    ],
  ] as const
).map(([title, content, words], i) => ({ id: i + 1, title, content, words }))
const questions: QuestionRecord[] = answers.map(({ words: _, ...question }) => question)

const SUGGESTED = 4
/** Where the next set of suggestions begins. */
let turn = 0

/** Words that mean the same here, the one that stands in the questions first. */
const synonyms = `
  祭祀 上香 烧香 进香 祭拜 祭奠 拜祭 扫墓 上坟 献花 供奉 拜
  先人 爷爷 奶奶 祖先 祖宗 老人家 逝者 太公
  退款 退货 退钱 取消订单 不想要 退
  退出 离开 脱离
  退出家族 退群
  父亲 爸爸 爸 母亲 妈妈 妈
  头像 照片 相片
  昵称 网名
  兄弟 哥哥 弟弟 兄长
  姐妹 姐姐 妹妹
  孙子 孙女 儿子 女儿 孩子 小孩 宝宝 曾孙 外孙 重孙 后代
  配偶 妻子 丈夫 老婆 老公 媳妇 太太 爱人 嫂子 儿媳
  添加 增加 加上 加入 录入 补上 填 加
  删除 删掉 去掉 移除 删
  创建 新建 建立 想做 建
  更正 改正 修改 纠正 写错 弄错 有错 不对 错了 改
  更换 换成 换掉 换
  手机号 手机 电话号码 电话号 号码
  族谱 家谱 谱书 宗谱
  印成 印刷 打印 印
  忘记密码 登录不上 登录不了 登不上
  忘记 忘了 想不起 记不得 忘
  充值 充钱 充
  谱币 金币 币
  账号 帐号 账户 帐户 号
  注销 销户
  订单 快递 包裹 物流 买的东西
  发货 寄出 送到 寄到 到货 送来 寄
  优惠券 优惠卷 代金券 抵用券 券
  亲人 亲戚 家人 家里人
  一起修谱 一起编 一起写 帮忙
  村庄 村子 村 庄
  族员 成员
  看到 看见 看得到 偷看 看
`
  .trim()
  .split('\n')
  .map(line => line.trim().split(' '))
const usualWord = new Map(synonyms.flatMap(([usual = '', ...others]) => others.map(word => [word, usual])))
/** Longer words come first: 退 alone means 退款, but not in 退出. */
const knownWord = new RegExp(
  synonyms
    .flat()
    .sort((a, b) => b.length - a.length)
    .join('|'),
  'g',
)
/** Matters that no answer is about, though its words may stand there: how to get a deleted member back. */
const OTHER_MATTERS =
  /支付密码|验证码|找回|恢复|捐款|顺序|纪念馆|添加头像|更正村庄|村庄.*更正|注销(家族|族谱)|看到别人|删除.*(评论|头像)/
const EMPTY_WORDS = /[\p{P}\s的了吗呢我]|怎样|怎么|如何|可以|什么|怎|哪里|今天|一本|一个/gu

/** A text in the words by which answers are found: 删除孙子 for "怎么删掉我的儿子？" */
const usualWords = (text: string) =>
  text.replace(knownWord, word => usualWord.get(word) ?? word).replace(EMPTY_WORDS, '')

/** How a text is said. By the sound 蜜码 is found, too, which somebody typed for 密码. */
const soundOf = (text: string) =>
  ` ${pinyin(text, { toneType: 'none', type: 'array', nonZh: 'removed' }).join(' ')} `

/** For each answer the sounds that a question must have, each in one of several forms. */
const wantedSounds = answers.map(({ words }) => words.split(' ').map(forms => forms.split('/').map(soundOf)))

/** The answer that has most of its words in what was asked. None is better than a wrong one. */
function answerTo(asked: string): QuestionRecord | null {
  const words = usualWords(asked)
  if (OTHER_MATTERS.test(words)) return null
  const said = soundOf(words)
  const scores = wantedSounds.map(wanted =>
    wanted.every(forms => forms.some(form => said.includes(form))) ? wanted.length : 0,
  )
  const best = Math.max(...scores)
  return best ? questions[scores.lastIndexOf(best)]! : null
}

const votes = table<Row & { userId: number; questionId: number; type: number }>('questionVotes')
const feedback = table<FeedbackForm & Row & { userId: number }>('feedback')
forgetRowsWithAccount(votes, feedback)

export default {
  'GET /question/list': ({ flag }) => {
    if (flag('refresh')) turn = turn + SUGGESTED < questions.length ? turn + SUGGESTED : 0
    return ok(questions.slice(turn, turn + SUGGESTED))
  },
  'GET /question/search': ({ text }) => ok(answerTo(text('kw'))),
  'POST /question/setQuestionGoodOrSad': ({ db, user, int }) => {
    if (!questions.some(({ id }) => id === int('id'))) refuse('问题不存在')
    db(votes).add({ userId: user.id, questionId: int('id'), type: int('type') })
    return ok()
  },
  'GET /feedbackType/list': () => ok(types),
  'POST /feedback/add': forUsers(call => {
    const { db, user, input, int, text } = call
    if (!types.some(({ id }) => id === int('type'))) refuse('请选择问题类型')
    if (!text('content').trim()) refuse('请输入您的问题或建议')
    db(feedback).add({
      userId: user.id,
      type: int('type'),
      content: text('content'),
      name: text('name'),
      phone: text('phone'),
      imgs: sentPictures(call, input.imgs),
    })
    return ok()
  }),
} satisfies Operations<QuestionReplies & FeedbackReplies>
