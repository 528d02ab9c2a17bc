import { landscape } from './land'

type Facts = Omit<Parameters<typeof landscape>[0], 'seed'>

/** The kinds of land that villages lie in; each has as many views as there are numbers. */
export const lands = {
  bananas: { hills: 2, river: true, crop: 'banana' },
  pomelos: { hills: 1, river: true, crop: 'pomelo' },
  tea: { hills: 2, crop: 'tea' },
  rice: { hills: 0, crop: 'rice' },
  coast: { hills: 2, sea: true },
  tulou: { hills: 3, tulou: 3, crop: 'tea' },
  'tulou-river': { hills: 3, tulou: 4, river: true },
  'grey-plain': { hills: 0, crop: 'rice', grey: true },
  'grey-hills': { hills: 2, crop: 'tea', grey: true },
  'grey-river': { hills: 1, river: true, grey: true },
} satisfies Record<string, Facts>

export type Land = keyof typeof lands

export const village = (land: Land, seed: number, more: Pick<Facts, 'names' | 'moving'> = {}) =>
  landscape({ ...lands[land], ...more, seed })
