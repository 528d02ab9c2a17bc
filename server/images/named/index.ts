/** Pictures by their path, without "/images/" and the ending. */
export type Pictures = Record<string, () => string>

const parts = import.meta.glob<{ default: Pictures }>(['./*.ts', '!./index.ts'], { eager: true })

export const named: Pictures = Object.assign({}, ...Object.values(parts).map(part => part.default))
