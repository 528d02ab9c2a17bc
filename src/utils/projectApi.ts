import type { Id, RequestOptions } from '@/types/common'
import { httpWrapper, type HttpClient } from './request'

/** The server's calls bound to one family and one of its lineages; both ids travel with every call. */
export interface ProjectApiClient extends HttpClient {
  readonly projectId: Id
  readonly clanId: Id
}

const clients = new Map<string, ProjectApiClient>()

/** The client of a family and lineage; the same pair always gives the same one. */
export default function projectApi(project?: Id | null, clan?: Id | null): ProjectApiClient {
  const projectId = project || ''
  const clanId = clan || ''
  const key = `${projectId}-${clanId}`
  let client = clients.get(key)
  if (!client) {
    const bind = (custom?: RequestOptions) => ({ ...custom, projectId, clanId })
    client = {
      projectId,
      clanId,
      get: (url, params, custom) => httpWrapper.get(url, params, bind(custom)),
      post: (url, data, custom) => httpWrapper.post(url, data, bind(custom)),
      upload: (url, options, custom) => httpWrapper.upload(url, options, bind(custom)),
      download: (url, params, custom) => httpWrapper.download(url, params, bind(custom)),
    }
    clients.set(key, client)
  }
  return client
}
