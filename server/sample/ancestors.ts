/** First characters of the names in each generation of the sample family. */
export const chenCharacters = [...'启世承宗德昌永志']

const SECOND = [...'仁义礼智信温良恭俭让福禄寿康宁文章诗书耕读和平安泰山川江海林松柏竹梅兰桂芳荣茂盛隆兴']

/** Names of those whom only their tablets still tell of. No two are alike before all have been used. */
export const earlierNames = (count: number, characters: string[]) =>
  Array.from({ length: Math.max(count, 0) }, (_, i) => {
    const first = characters[Math.floor(i / SECOND.length) % characters.length]!
    const again = Math.floor(i / SECOND.length / characters.length)
    return `陈${first}${SECOND[(i + again * 7) % SECOND.length]}${again ? SECOND[(i * 3 + again) % SECOND.length] : ''}`
  })
