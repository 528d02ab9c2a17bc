import { defineStore } from 'pinia'
import { ref } from 'vue'
import type { Id } from '@/types/common'

/** How a family tree is being looked at, for whoever draws one beside the pages. No page uses it. */
export const useFamilyStore = defineStore('family', () => ({
  current: ref<Id | null>(null),
  doubleTapped: ref<Id | null>(null),
  showMember: ref(false),
  showRelation: ref(false),
  offset: ref({ x: 0, y: 0 }),
  nodeSize: ref({ width: 130, height: 200 }),
  borderColors: ref({ male: '#5b7fb5', female: '#c9788c' }),
}))
