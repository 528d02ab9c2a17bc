import { watchEffect } from 'vue'
import { api } from '@/api'
import { BuildConfig } from '@/config'
import { loadRareCharacters } from '@/platform/fonts'
import { onLoad, onShow, usePageEntry, whenShown, type PageQuery } from '@/platform/pages'
import { findRoute } from '@/router/routes'
import type { PermissionFlags, ProjectAccess } from '@/types/project'
import { $navigate } from '@/utils/navigate'
import { $prompt } from '@/utils/prompt'
import { queryId } from '@/utils/query'
import { Refusal } from '@/utils/reply'
import { session } from '@/utils/session'
import { useLoad, type Loaded, type Read } from './load'

/** The ids that a page was opened with. One whose name ends in "?" may be missing, and is 0 then. */
type Named<K extends string> = { [N in K as N extends `${infer Name}?` ? Name : N]: number }

interface PageOptions<K extends string, I, R> {
  /** Names of ids in the address, or a function that reads it and gives null when something is missing. */
  ids?: readonly K[] | ((query: PageQuery) => I | null)
  /** The text of the top bar, where it depends on what was read. */
  title?: (data: Read<R>, ids: I) => string
  /** Also reads anew whenever the user comes back to the page. */
  reloadOnShow?: boolean
  /**
   * What follows when the server refuses the first read. Without it the user is told why, and the page closes;
   * "stay" keeps it open, with the reason and another try.
   */
  refused?: 'stay' | ((reason: string, ids: I) => unknown)
}

export interface PageLoadOptions<K extends string, I, R> extends PageOptions<K, I, R> {
  load?: (ids: I, query: PageQuery) => R
}

export interface FamilyPageOptions<K extends string, I, R> extends PageOptions<K, I, R> {
  /** What the user must be allowed to do in the family; "any" lets everybody in who manages something there. */
  right?: keyof PermissionFlags | 'any'
  load?: (family: ProjectAccess, ids: I, query: PageQuery) => R
}

export interface OpenedPage<I, R> extends Loaded<Read<R>> {
  ids: I
  /** All that the address says, for what is no id. */
  query: PageQuery
}

export interface FamilyPage<I, R> extends OpenedPage<I, R> {
  /** The family and the lineage that the page shows, as the operations of a family take them; there once the page is ready. */
  family: ProjectAccess
}

/** Ends the first read without data: the page cannot go on, and `act` takes the user elsewhere. */
class Ended extends Error {
  constructor(readonly act: () => unknown) {
    super('page ended')
  }
}

/** For a page's `load`: another page takes this one's place, or with "launch" that of all pages. */
export function openInstead(url: string, mode: 'redirect' | 'launch' = 'redirect'): never {
  throw new Ended(() => $navigate[mode](url))
}

const NO_RIGHT = '您没有访问权限'
const end = (reason?: string): never => {
  throw new Ended(() => $prompt.error(reason))
}

function readIds(source: readonly string[] | ((query: PageQuery) => unknown), query: PageQuery) {
  if (typeof source === 'function') return source(query)
  const ids = source.map(key => [key, queryId(query[key.replace('?', '')])] as const)
  if (ids.some(([key, id]) => !id && !key.endsWith('?'))) return null
  return Object.fromEntries(ids.map(([key, id]) => [key.replace('?', ''), id]))
}

function open<K extends string, I, R>(
  { ids = [], title, reloadOnShow, refused }: PageOptions<K, I, R>,
  read: (ids: I, query: PageQuery) => unknown,
): OpenedPage<I, R> {
  const entry = usePageEntry()
  const query = entry?.query ?? {}
  const found = readIds(ids, query) as I | null
  let ended = false

  /** What a late answer asks for waits until the page is seen again, and is dropped with the page. */
  async function finish(act: () => unknown) {
    ended = true
    await whenShown(entry)
    await act()
  }

  const page: OpenedPage<I, R> = Object.assign(
    useLoad(
      () => read(found ?? end(), query),
      error => {
        if (error instanceof Ended) void finish(error.act)
        else if (!(error instanceof Refusal) || page.state === 'ready' || refused === 'stay') return false
        else void finish(() => (refused ? refused(error.message, page.ids) : $prompt.error(error.message)))
        return true
      },
    ) as Loaded<Read<R>>,
    { ids: found ?? ({} as I), query },
  )

  onLoad(() => page.reload())
  /** Who has signed out meanwhile would only be asked to sign in again. */
  const mayRead = () => session.hasLogin || !findRoute(entry?.path ?? '')?.login
  let shown = false
  onShow(() => {
    // Whoever had to sign in first, or found the network again, need not ask for another try.
    const again = shown && !ended && mayRead() && (reloadOnShow || page.state === 'failed')
    shown = true
    return again ? page.reload() : undefined
  })
  if (title)
    watchEffect(() => {
      if (entry && page.state === 'ready') entry.title = title(page.data, page.ids)
    })
  return page
}

/**
 * Opens a page outside the families: the ids of its address, and what it reads first.
 *
 *     const page = usePageLoad({ ids: ['id'], load: ({ id }) => api.address.get(id) })
 *     <HPageBody v-slot="{ data }" :page="page">…</HPageBody>
 */
export function usePageLoad<K extends string = never, I = Named<K>, R = undefined>({
  load,
  ...options
}: PageLoadOptions<K, I, R> = {}): OpenedPage<I, R> {
  return open<K, I, R>(options, (ids, query) => load?.(ids, query))
}

/** Asks for the right and for access to the family. The server settles the lineage. */
async function enter({ projectId, clanId }: Partial<ProjectAccess>, right?: string): Promise<ProjectAccess> {
  if (!projectId && !clanId) end()
  const permission = right === 'any' ? '' : right
  const [allowed, access] = await Promise.all([
    permission == null || api.project.checkAdmin({ projectId: projectId ?? 0, permission, team: false }),
    api.project.auth(projectId || null, clanId || null),
  ])
  if (allowed !== true && allowed.msg !== 1) end(NO_RIGHT)
  if (access.msg !== 1)
    throw new Ended(() => {
      $prompt.toast(access.msbox)
      $navigate.redirect('/pages/other/not-found')
    })
  const { data } = access
  void loadRareCharacters(`${BuildConfig.baseUrl}/app/api/make-font/font-file/${data.projectId}`)
  return data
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
    open<K, I, R>({ ids, ...options }, async (opened, query) => {
      page.family ??= await enter(opened as Partial<ProjectAccess>, right)
      return load?.(page.family, opened, query)
    }),
    { family: undefined as unknown as ProjectAccess },
  )
  return page
}
