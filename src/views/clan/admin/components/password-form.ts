import { shallowRef } from 'vue'
import type { FamilyPrivacy } from '@/types/project'

/** The options whose password is being typed on a page of its own. A password has no place in an address. */
export const passwordForm = shallowRef<FamilyPrivacy | null>(null)
