import { dressing } from '@/utils/dressing'

/** Frames around the avatar, to wear or to buy. */
export default dressing('userAvatarBox')
