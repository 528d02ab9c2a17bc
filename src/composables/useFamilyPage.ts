import { api } from '@/api'
import { BuildConfig } from '@/config'
import { loadRareCharacters } from '@/platform/fonts'
import { onShow, type PageQuery } from '@/platform/pages'
import type { PermissionFlags, ProjectAccess } from '@/types/project'
import { $navigate } from '@/utils/navigate'
import { $prompt } from '@/utils/prompt'
import { Ended, endPage, useOpenedPage, type Named, type OpenedPage, type PageOptions } from './usePageLoad'

export interface FamilyPageOptions<K extends string, I, R> extends PageOptions<K, I, R> {
  /** The right that the user needs in the family; "any" lets everybody in who manages something there. */
  right?: keyof PermissionFlags | 'any'
  load?: (family: ProjectAccess, ids: I, query: PageQuery) => R
}

export interface FamilyPage<I, R> extends OpenedPage<I, R> {
  /** The family and the lineage that the page shows, as the operations of a family take them; there once the page is ready. */
  family: ProjectAccess
}

const NO_RIGHT = '您没有访问权限'

/** The family whose rare characters the app can draw now. */
let drawn = 0
function drawNames({ projectId }: ProjectAccess) {
  drawn = projectId
  void loadRareCharacters(`${BuildConfig.baseUrl}/app/api/make-font/font-file/${projectId}`)
}

/** Asks for the right and for access to the family. The server settles the lineage. */
async function enter({ projectId, clanId }: Partial<ProjectAccess>, right?: string): Promise<ProjectAccess> {
  if (!projectId && !clanId) endPage()
  const permission = right === 'any' ? '' : right
  const [allowed, access] = await Promise.all([
    permission == null || api.project.checkAdmin({ projectId: projectId ?? 0, permission, team: false }),
    api.project.auth(projectId || null, clanId || null),
  ])
  if (allowed !== true && allowed.msg !== 1) endPage(NO_RIGHT)
  if (access.msg !== 1)
    throw new Ended(() => {
      $prompt.toast(access.msbox)
      $navigate.redirect('/pages/other/not-found')
    })
  drawNames(access.data)
  return access.data
}

/**
 * Opens a page of a family: the ids of its address, the right that it needs, access to the family, and the first read.
 * The ids `projectId` and `clanId` name the family; either will do.
 *
 *     const page = useFamilyPage({
 *       ids: ['projectId', 'id'],
 *       right: 'projectEditMember',
 *       load: (family, { id }) => api.clanMember.editData(id),
 *     })
 */
export function useFamilyPage<K extends string = 'projectId', I = Named<K>, R = undefined>({
  ids = ['projectId' as K],
  right,
  load,
  ...options
}: FamilyPageOptions<K, I, R> = {}): FamilyPage<I, R> {
  const page: FamilyPage<I, R> = Object.assign(
    useOpenedPage<K, I, R>({ ids, ...options }, async (opened, query) => {
      page.family ??= await enter(opened as Partial<ProjectAccess>, right)
      return load?.(page.family, opened, query)
    }),
    { family: undefined as unknown as ProjectAccess },
  )
  // A page above may have shown another family.
  onShow(() => {
    if (page.family && page.family.projectId !== drawn) drawNames(page.family)
  })
  return page
}
