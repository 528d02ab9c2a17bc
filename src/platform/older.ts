/** Functions of JavaScript that the app uses and phones of 2020 lack. They are imported before everything else. */

type Test = (item: unknown, index: number, list: unknown[]) => unknown

function at(this: ArrayLike<unknown>, index: number) {
  return this[index < 0 ? this.length + index : index]
}

function findLastIndex(this: unknown[], test: Test) {
  let i = this.length - 1
  while (i >= 0 && !test(this[i], i, this)) i--
  return i
}

function add(to: object, functions: Record<string, unknown>) {
  for (const [name, value] of Object.entries(functions))
    if (!(name in to)) Object.defineProperty(to, name, { value, configurable: true, writable: true })
}

add(String.prototype, { at })
add(Array.prototype, {
  at,
  findLastIndex,
  findLast(this: unknown[], test: Test) {
    return this[findLastIndex.call(this, test)]
  },
  toReversed(this: unknown[]) {
    return [...this].reverse()
  },
})
add(Object, { hasOwn: (of: object, name: PropertyKey) => Object.prototype.hasOwnProperty.call(of, name) })
add(URL, {
  canParse(...address: [string]) {
    try {
      return !!new URL(...address)
    } catch {
      return false
    }
  },
})
