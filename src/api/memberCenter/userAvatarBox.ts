import { dressing } from './userAvatar'

/** Frames around the avatar, to wear or to buy. */
export default dressing('userAvatarBox')
