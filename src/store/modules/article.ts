import { defineStore } from 'pinia'
import { ref } from 'vue'
import type { ContentItem } from '@/types/content'

/** The article being written, handed to its preview page. */
export const useArticleStore = defineStore('article', () => ({ preview: ref<ContentItem | null>(null) }))
