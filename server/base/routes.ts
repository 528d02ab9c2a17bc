import type { Operation } from './operations'

export interface Route {
  verb: string
  pattern: RegExp
  /** The names of the pattern's groups. */
  names: string[]
  operation: Operation
}

/** All operations of some files in the order in which a call looks for its own. Two for the same calls are refused. */
export function routesOf(files: Record<string, { default?: Record<string, Operation> }>): Route[] {
  const places = new Map<string, string>()
  const routes = Object.entries(files).flatMap(([file, { default: operations = {} }]) =>
    Object.entries(operations).map(([line, operation]): Route => {
      const [verb = '', path = ''] = line.split(' ')
      const names = [...path.matchAll(/:(\w+)/g)].map(([, name]) => name!)
      // ":name" stands for one part of the path, ":name*" for all that follows.
      const pattern = path.replace(/:\w+(\*?)/g, (_, rest) => (rest ? '(.*)' : '([^/]*)'))
      const other = places.get(`${verb} ${pattern}`)
      if (other) throw new Error(`${line} is declared twice: in ${other} and in ${file}`)
      places.set(`${verb} ${pattern}`, file)
      return { verb, pattern: new RegExp(`^${pattern}$`), names, operation }
    }),
  )
  // A fixed path comes before one with a value in the same place.
  return routes.sort((a, b) => a.names.length - b.names.length)
}
