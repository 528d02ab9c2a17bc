import { shallowRef } from 'vue'
import type { VillageRecord } from '@/types/village'

/** The record that the village form edits, for the page of its pictures, which lies over the form. */
export const openForm = shallowRef<VillageRecord>()
