import type { PartScores } from '@/types/named'

/** The parts of a name's score, each with the colour of its bar. */
export const parts: { key: Exclude<keyof PartScores, 'score'>; name: string; color: string }[] = [
  { key: 'wuxing', name: '八字五行', color: '#D5B978' },
  { key: 'zhouyi', name: '周易卦象', color: '#9AB7A1' },
  { key: 'yinlv', name: '音译内涵', color: '#94A7C9' },
  { key: 'sancai', name: '五格数理', color: '#D98884' },
  { key: 'radical', name: '生肖凶吉', color: '#CBB3A0' },
]
