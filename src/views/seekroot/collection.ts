import { api } from '@/api'

/** Puts a volume into the user's collection or takes it out. The server only turns round what it finds, and another phone may have been there first. */
export async function setCollected(volumeId: number, wanted: boolean) {
  const found = await api.seekRoot.getOsgDetail(volumeId)
  return found.msg === 1 && found.data.isCollect !== wanted ? api.seekRoot.osgCollect(volumeId) : found
}
