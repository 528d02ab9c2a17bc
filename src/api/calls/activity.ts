/*
 * Holds the expected requests of the family activity calls, whose family ids travel in the request
 * options rather than in the address.
 */
import { api } from '@/api'
import { rows } from './row'

/**
 * These differ from the 7 and 8 below, so an id in the wrong place fails.
 */
const family = { projectId: 5, clanId: 6 }
const page = { pageIndex: 1, pageSize: 3 }

export default rows(
  'activity',
  [
    [() => api.activity.list(family, page), 'GET /project/activity?pageIndex=1&pageSize=3'],
    [() => api.activity.remove(family, 7), 'POST /project/activity/7'],
    [
      () => api.activity.following(family, { ...page, activityId: 7, topId: 8 }),
      'GET /project/activity/slide?pageIndex=1&pageSize=3&activityId=7&topId=8',
    ],
    [
      () => api.activity.comment(family, { detailsId: 8, content: '真好', parentId: null }),
      'POST /project/activity/reply',
      { detailsId: 8, content: '真好' },
    ],
  ],
  family,
)
