/** The serif of stones and night skies. */
export const FONT = 'SourceHanSerifSC-Regular'
export const FONT_FILE = '/font/SourceHanSerifSC-Regular.otf'
