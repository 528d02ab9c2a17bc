import { onScopeDispose, ref, watch } from 'vue'
import { dropFile } from '@/platform/files'

/** The address of a picture that is being cropped. One that came from the phone is let go with the next one, or with the page. */
export function usePickedPicture() {
  const picture = ref('')
  watch(picture, (_, before) => dropFile(before))
  onScopeDispose(() => dropFile(picture.value))
  return picture
}
