/** A mobile number of mainland China. */
export const isMobile = (text: string) => /^1[3-9]\d{9}$/.test(text)

/** Nothing but blanks counts as nothing. */
export const isEmpty = (text?: string | null) => !text?.trim()

/** The whole address of a web page, with its "https://". */
export const isWebAddress = (text: string) => URL.canParse(text) && /^https?:$/.test(new URL(text).protocol)

/** The length that a password must have. */
export const isPassword = (text: string) => text.length >= 6 && text.length <= 12
