import cnchar from 'cnchar'

/** Signs whose first reading in the dictionary is not the one that names have. */
const inNames = `采cǎi 禅chán 萼è 菲fēi 夫fū 岗gāng 皋gāo 珩héng 鹄hú 经jīng 隽jùn 觉jué 莱涞lái 赖睐籁lài 丽lì 令lìng 泷lóng 陆lù
  乾qián 沙shā 爽shuǎng 遂suì 焘tāo 通tōng 乌wū 鲜xiān 芯xīn 兴xīng 依yī 义yì 颖yǐng 与予雨语yǔ 员yuán 争铮zhēng 织zhī 主zhǔ 兹zī`

/** Surnames that are said otherwise than the same signs elsewhere. */
const surnames = `卜bǔ 种chóng 都dū 干gān 盖gě 葛gě 勾gōu 句gōu 哈hǎ 华huà 纪jǐ 贾jiǎ 缪miào 牟móu 那nā 佴nài 能nài 区ōu 朴piáo 繁pó
  覃qín 仇qiú 曲qū 阙quē 任rén 单shàn 召shào 折shé 佘shé 隗wěi 肖xiāo 解xiè 燕yān 应yīng 於yū 乐yuè 员yùn 臧zāng 曾zēng 翟zhái 查zhā
  仉zhǎng 訾zī 单于chán-yú 万俟mò-qí 澹台tán-tái 尉迟yù-chí 长孙zhǎng-sūn 诸葛zhū-gě`

const entries = (text: string) =>
  [...text.matchAll(/(\p{Script=Han}+)(\S+)/gu)].map(([, signs = '', reading = '']) => ({ signs, reading }))

const ofSigns = new Map(
  entries(inNames).flatMap(({ signs, reading }) => [...signs].map(sign => [sign, reading])),
)
const ofSurnames = new Map(entries(surnames).map(({ signs, reading }) => [signs, reading.split('-')]))

const readingOf = (sign: string) => ofSigns.get(sign) ?? String(cnchar.spell(sign, 'tone', 'low'))

/** How each sign of a given name is said, or of a surname. */
export const givenNameReadings = (name: string) => [...name].map(readingOf)
export const surnameReadings = (name: string) => ofSurnames.get(name) ?? givenNameReadings(name)
