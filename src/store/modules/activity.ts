import { defineStore } from 'pinia'
import { ref } from 'vue'
import type { ActivityUpload } from '@/types/activity'

/** What the activity's media picker hands to the upload page. */
export const useActivityStore = defineStore('activity', () => ({ upload: ref<ActivityUpload[]>([]) }))
