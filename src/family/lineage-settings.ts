import { RankingType, type ClanSettings } from '@/types/clan'

/** The settings of a new lineage, to which "restore" also returns. */
export const initialSettings = (): ClanSettings => ({
  showFields: [],
  showWifeFields: [],
  dateFormat: '',
  showChineseJanuary: true,
  showChineseNovember: true,
  showChineseDecember: true,
  showChineseTwenty: true,
  deathWord: '殁于',
  defaultWifeRelation: '配',
  defaultHusbandRelation: '适',
  realNameKey: '又名',
  rankingType: RankingType.together,
  languageConvert: 0,
  languageConvertTarget: 1,
})
