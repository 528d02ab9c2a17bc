import address from './address'
import agent from './agent'
import area from './area'
import article from './article/article'
import book from './book'
import charge from './charge'
import chat from './chat'
import clan from './clan'
import clanArticle from './clanArticle'
import clanCollect from './clanCollect'
import clanMember from './clanMember'
import clanPrint from './clanPrint'
import clanTeam from './clanTeam'
import coin from './memberCenter/coin'
import content from './content'
import contribution from './contribution'
import coupon from './coupon'
import data from './data'
import date from './date'
import elite from './elite'
import family from './family'
import feedback from './feedback'
import find from './find'
import findComment from './findComment'
import hall from './hall'
import hongbao from './hongbao'
import log from './log'
import mall from './mall'
import named from './mingli/named'
import orderCenter from './orderCenter'
import osg from './osg'
import payment from './payment'
import permission from './permission'
import point from './pointCenter/point'
import project from './project/project'
import projectAdmin from './project/projectAdmin'
import projectBind from './project/projectBind'
import pw from './pw/pw'
import pwCatalog from './pw/pwCatalog'
import question from './contactCenter/question'
import report from './report'
import sacrifice from './sacrifice/sacrifice'
import seekRoot from './seekRoot'
import signIn from './taskCenter/signIn'
import surname from './surname'
import task from './taskCenter/task'
import tencent from './tencent'
import user from './user'
import user2 from './memberCenter/user2'
import userAvatar from './memberCenter/userAvatar'
import userAvatarBox from './memberCenter/userAvatarBox'
import userGrowLevel from './memberCenter/userGrowLevel'
import village from './village'
import vrSacrifice from './sacrifice/vrSacrifice'
import withdraw from './withdraw'

/** The server operations that the app names: a module for each area, keyed by its file name. */
export const api = {
  address,
  agent,
  area,
  article,
  book,
  charge,
  chat,
  clan,
  clanArticle,
  clanCollect,
  clanMember,
  clanPrint,
  clanTeam,
  coin,
  content,
  contribution,
  coupon,
  data,
  date,
  elite,
  family,
  feedback,
  find,
  findComment,
  hall,
  hongbao,
  log,
  mall,
  named,
  orderCenter,
  osg,
  payment,
  permission,
  point,
  project,
  projectAdmin,
  projectBind,
  pw,
  pwCatalog,
  question,
  report,
  sacrifice,
  seekRoot,
  signIn,
  surname,
  task,
  tencent,
  user,
  user2,
  userAvatar,
  userAvatarBox,
  userGrowLevel,
  village,
  vrSacrifice,
  withdraw,
}
