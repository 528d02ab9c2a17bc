import { queryId } from '@/utils/query'

/** The query of the tree page. */
export interface TreeQuery {
  /** 0 for an id that the address does not name. */
  projectId: number
  clanId: number
  memberId: number
  /** The user came through a shared link. */
  isShare: boolean
  /** The user came to enter members, not to read. */
  isWork: boolean
}

const PREVIEW = 'preview'

/** The lineage that a launch scene names ("preview=25", encoded); null for any other scene. */
function sceneClan(scene = ''): string | null {
  if (!scene.startsWith(PREVIEW)) return null
  try {
    // One character parts the word from the id.
    return decodeURIComponent(scene).slice(PREVIEW.length + 1)
  } catch {
    return ''
  }
}

/** Null when the address names neither a family nor a lineage. */
export function readTreeQuery(query: Partial<Record<string, string>>): TreeQuery | null {
  const shared = query.preview || sceneClan(query.scene)
  const opened = {
    projectId: queryId(query.projectId),
    clanId: queryId(shared ?? query.clanId),
    memberId: queryId(query.memberId),
    isShare: shared !== null || !!query.share,
    isWork: query.mode === 'edit',
  }
  return opened.projectId || opened.clanId ? opened : null
}

/** The same for the page with the lineage's text, which needs the family and is not shared by itself. */
export function readTextQuery({ projectId, clanId, memberId }: Partial<Record<string, string>>) {
  const opened = { projectId: queryId(projectId), clanId: queryId(clanId), memberId: queryId(memberId) }
  return opened.projectId ? { ...opened, isShare: false, isWork: false } : null
}
