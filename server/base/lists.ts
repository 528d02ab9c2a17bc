/** What the rows of the list that is being read have in common; nothing while none is. */
let common: Map<string, unknown> | undefined

/**
 * Reads a list whose rows have much in common, such as the tree that they stand in: that is read once. `read` changes nothing,
 * and does not pause, so nobody else can change it either.
 */
export function readList<T>(read: () => T): T {
  const outer = common
  common ??= new Map()
  try {
    return read()
  } finally {
    common = outer
  }
}

/** Reads what several rows of a list may need. Outside of lists it is read anew each time, since it may have changed. */
export function onceInList<T>(key: string, read: () => T): T {
  if (!common) return read()
  if (!common.has(key)) common.set(key, read())
  return common.get(key) as T
}
