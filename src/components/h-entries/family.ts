import { BuildConfig } from '@/config'
import type { PermissionFlags } from '@/types/project'
import type { Entry } from './h-entries.vue'

/** An entry of a family's menus. */
export interface FamilyMenuEntry extends Entry {
  /** The right without which it is not shown; none for everybody. */
  right?: keyof PermissionFlags
  /** The page that it opens; the family's id follows. */
  path: string
}

/** The pages for everybody who may enter the family. */
export const reading: FamilyMenuEntry[] = [
  { label: '查看树谱', icon: 'tree', path: '/clan/tree/index?projectId=' },
  { label: '阅读族谱', icon: 'read', path: '/clan/book/index?projectId=' },
  { label: '家族宗祠', icon: 'hall', path: '/sacrifice/hall/index?projectId=' },
  { label: '纪念祖先', icon: 'incense', path: '/sacrifice/list?projectId=' },
  { label: '名人名录', icon: 'medal', path: '/clan/elite?projectId=' },
  { label: '家族成员', icon: 'family', path: '/clan/admin/family-member?projectId=' },
  { label: '活动纪念', icon: 'lantern', path: '/clan/activity/index?projectId=' },
  { label: '家族信息', icon: 'record', path: '/clan/detail?id=' },
  { label: '庄志', icon: 'village', path: '/village/index?projectId=' },
]

const tutorial = encodeURIComponent(`${BuildConfig.siteUrl}/school.html?box=no`)

const people: FamilyMenuEntry[] = [
  {
    label: '录入族员',
    icon: 'enter',
    right: 'projectEditMember',
    path: '/clan/tree/index?mode=edit&projectId=',
  },
  { label: '家族采丁', icon: 'collect', right: 'projectEditCollect', path: '/clan/collect/index?projectId=' },
]
const book: FamilyMenuEntry = {
  label: '制作谱书',
  icon: 'book',
  right: 'projectEditBook',
  path: '/clan/book/create?projectId=',
}
const texts: FamilyMenuEntry = {
  label: '编写谱文',
  icon: 'write',
  right: 'projectEditArticle',
  path: '/clan/essay/index?projectId=',
}
const lessons: FamilyMenuEntry = {
  label: '修谱教程',
  icon: 'lesson',
  path: `/pages/other/webview?url=${tutorial}&projectId=`,
}

/** Compiling the genealogy, with the book among the few entries that a folded menu shows. */
export const compiling = [...people, book, texts, lessons]
/** The same in the order of the work. */
export const compilingInOrder = [...people, texts, book, lessons]

/** Looking after the family's affairs. */
export const affairs: FamilyMenuEntry[] = [
  { label: '家族设置', icon: 'settings', right: 'projectTranEdit', path: '/clan/admin/project-edit?id=' },
  { label: '协管员管理', icon: 'manager', right: 'projectTranAdmin', path: '/clan/manager/index?projectId=' },
  { label: '协作员管理', icon: 'helper', right: 'projectTranTeam', path: '/clan/team/index?projectId=' },
  { label: '动态管理', icon: 'post', right: 'projectTranPost', path: '/clan/admin/notices?projectId=' },
  {
    label: '隐私设置',
    icon: 'privacy',
    right: 'projectTranPrivacy',
    path: '/clan/admin/view-permission?projectId=',
  },
  {
    label: '成员申请',
    icon: 'letter',
    right: 'projectTranRequest',
    path: '/clan/admin/member-apply?projectId=',
  },
  { label: '绑定管理', icon: 'link', right: 'projectTranBind', path: '/clan/admin/bind-apply?projectId=' },
  {
    label: '纠正管理',
    icon: 'correct',
    right: 'projectTranCorrection',
    path: '/clan/admin/correction?projectId=',
  },
  { label: '操作日志', icon: 'log', right: 'projectTranLog', path: '/clan/admin/log?projectId=' },
]

/** The entries that somebody with these rights sees. */
export const allowed = (entries: FamilyMenuEntry[], rights: PermissionFlags) =>
  entries.filter(({ right }) => !right || rights[right])
