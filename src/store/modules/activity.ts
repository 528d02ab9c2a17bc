import { defineStore } from 'pinia'
import { ref } from 'vue'
import type { ActivityUpload } from '@/types/activity'

/** Files that the activity's media picker hands to the upload page. */
export const useActivityStore = defineStore('activity', () => ({ upload: ref<ActivityUpload[]>([]) }))
