/** A sample's picture: one of `/images/sample` by its name, such as "photo-climb-wide", or any other by its whole path. */
export const pictureOf = (name: string) => (name.startsWith('/') ? name : `/images/sample/${name}.png`)

/** The size of a sample's picture, which decides how a post shows it. */
export function sizeOf(name: string) {
  if (name.includes('-portrait')) return { width: 600, height: 800 }
  if (name.includes('-square')) return { width: 600, height: 600 }
  return name.startsWith('/library/') ? { width: 600, height: 960 } : { width: 600, height: 450 }
}
