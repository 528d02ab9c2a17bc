import { api } from '@/api'
import { usePagedList } from '@/composables/usePagedList'
import { $navigate } from '@/utils'

/** Kinds of a surname's articles, as the lists ask for them. */
export const ORIGINS = 3
export const WRITERS = 11

/** The articles of one kind, group by group. Change the query and restart the list for another kind. */
export const useContents = (query: { surnameId: number; type: number; query?: string }) =>
  usePagedList((pageIndex, query) => api.surname.content.list({ ...query, pageIndex, pageSize: 10 }), query)

export const toArticle = (surnameId: number, id: number) =>
  $navigate.nav(`/surname/v2/article-details?surnameId=${surnameId}&id=${id}`)
