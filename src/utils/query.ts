/** An id that a page was opened with: a whole number, or 0 when there is none or the text is anything else. */
export const queryId = (text?: string) => (/^[1-9]\d{0,14}$/.test(text ?? '') ? Number(text) : 0)
