/** A mobile number of mainland China. */
export const isMobile = (text: string) => /^1[3-9]\d{9}$/.test(text)

/** A phone number as it is stored, however it was typed or pasted: "(+86) 138-0000-0001" is 13800000001. */
export const plainPhone = (text: string) =>
  text
    .normalize('NFKC')
    .replace(/[\s()\-‐-―\p{Cf}]/gu, '')
    .replace(/^((\+|00)86|86(?=1\d{10}$))/, '')

/** Nothing but blanks counts as nothing. */
export const isEmpty = (text?: string | null) => !text?.trim()

/** Common Chinese characters and nothing else, as in most names. */
export const isChinese = (text: string) => /^[\u4e00-\u9fa5]+$/.test(text)

/** The whole address of a web page, with its "https://". */
export const isWebAddress = (text: string) => URL.canParse(text) && /^https?:$/.test(new URL(text).protocol)

/** The length that a password must have. */
export const isPassword = (text: string) => text.length >= 6 && text.length <= 12
