/*
 * Gives the app one typed function for each request about a family's gatherings. Replies ties
 * every route to the type of its answer, caller turns that table into call, and the functions
 * below only put their arguments in the right places. Each takes the family first and hands it to
 * call last.
 */
import type {
  ActivityDetails,
  ActivityForm,
  ActivityMedia,
  ActivityRow,
  ActivityUpload,
  FileSpace,
} from '@/types/activity'
import type { MediaComments } from '@/types/comment'
import type { ApiReply, FamilyScope, Id, PageQuery, PageReply } from '@/types/common'
import { caller } from '@/utils/request'

/**
 * The keys are the method and path that call is given, so a route has to be entered here before a
 * function can use it. An :id in a path is filled from the values that the function passes.
 */
export interface Replies {
  'GET /project/activity': ApiReply<PageReply<ActivityRow>>
  'GET /project/activity/:id': ApiReply<ActivityForm>
  'GET /project/activity/get/:id': ApiReply<ActivityDetails>
  'POST /project/activity': ApiReply
  'POST /project/activity/:id': ApiReply
  'POST /project/activity/like/:id': ApiReply
  'GET /project/activity/details/:id': ApiReply<ActivityUpload[]>
  'POST /project/activity/details': ApiReply
  'POST /project/activity/details/introduce': ApiReply
  'POST /project/activity/details/cover/:id': ApiReply
  'POST /project/activity/details/delete/:id': ApiReply
  'POST /project/activity/details/like/:id': ApiReply
  'POST /project/activity/details/share/:id': ApiReply
  'GET /project/activity/slide': ApiReply<PageReply<ActivityMedia>>
  'GET /project/activity/slide/:id': ApiReply<ActivityMedia>
  'GET /project/activity/reply/:id': ApiReply<MediaComments>
  'POST /project/activity/reply': ApiReply
  'POST /project/activity/reply/like/:id': ApiReply
  'POST /project/activity/reply/delete/:id': ApiReply
  'GET /project/v2/ticket/check': ApiReply
  'GET /filespace/stat': ApiReply<FileSpace>
}

/**
 * Routes with an :id take the path's values, then null, then the family. Routes without one take
 * their data, or null, and then the family.
 */
const call = caller<Replies>()

/** The albums of a family's gatherings: activities, their photos and videos, and what is said about these. */
export default {
  list: (family: FamilyScope, query: PageQuery) => call('GET /project/activity', query, family),
  /** For its form. */
  get: (family: FamilyScope, id: Id) => call('GET /project/activity/:id', { id }, null, family),
  /** With all its pictures. */
  details: (family: FamilyScope, id: Id) => call('GET /project/activity/get/:id', { id }, null, family),
  save: (family: FamilyScope, activity: ActivityForm) => call('POST /project/activity', activity, family),
  // Shares its path with get, and the method alone tells them apart: the same address sent as POST
  // removes the activity.
  remove: (family: FamilyScope, id: Id) => call('POST /project/activity/:id', { id }, null, family),
  /** Likes it, or no longer. */
  like: (family: FamilyScope, id: Id) => call('POST /project/activity/like/:id', { id }, null, family),

  // From here on ids are those of single photos or videos. Both kinds have the type Id, so the
  // type check doesn't notice when an activity's id is passed instead.
  uploads: (family: FamilyScope, mediaId: Id) =>
    call('GET /project/activity/details/:id', { id: mediaId }, null, family),
  // Takes a list, even for a single upload.
  saveUploads: (family: FamilyScope, uploads: ActivityUpload[]) =>
    call('POST /project/activity/details', uploads, family),
  // The id travels in the body beside the text, since this route has no :id.
  describe: (family: FamilyScope, text: { id: Id; introduce: string }) =>
    call('POST /project/activity/details/introduce', text, family),
  /** Makes a photo one of the activity's covers, or no longer. */
  cover: (family: FamilyScope, mediaId: Id) =>
    call('POST /project/activity/details/cover/:id', { id: mediaId }, null, family),
  removeMedia: (family: FamilyScope, mediaId: Id) =>
    call('POST /project/activity/details/delete/:id', { id: mediaId }, null, family),
  likeMedia: (family: FamilyScope, mediaId: Id) =>
    call('POST /project/activity/details/like/:id', { id: mediaId }, null, family),
  countShare: (family: FamilyScope, mediaId: Id) =>
    call('POST /project/activity/details/share/:id', { id: mediaId }, null, family),

  // Asks about the family as a whole, so there is no id to pass.
  mayView: (family: FamilyScope) => call('GET /project/v2/ticket/check', null, family),
  media: (family: FamilyScope, mediaId: Id) =>
    call('GET /project/activity/slide/:id', { id: mediaId }, null, family),
  /** The items behind one of the feed, without that one. */
  following: (family: FamilyScope, query: PageQuery & { activityId: Id; topId: Id }) =>
    call('GET /project/activity/slide', query, family),

  comments: (family: FamilyScope, mediaId: Id) =>
    call('GET /project/activity/reply/:id', { id: mediaId }, null, family),
  // The parentId can't be left out: a comment without a parent has to say null.
  comment: (family: FamilyScope, comment: { detailsId: Id; content: string; parentId: number | null }) =>
    call('POST /project/activity/reply', comment, family),
  // Takes the comment's own id, unlike comments, which takes that of the photo or video.
  likeComment: (family: FamilyScope, id: Id) =>
    call('POST /project/activity/reply/like/:id', { id }, null, family),
  removeComment: (family: FamilyScope, id: Id) =>
    call('POST /project/activity/reply/delete/:id', { id }, null, family),

  // The one route here outside /project; it still needs the family.
  space: (family: FamilyScope) => call('GET /filespace/stat', null, family),
}
