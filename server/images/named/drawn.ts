import type { Pictures } from '.'

/** Pictures that lie in files: "drawn/app2/task/head.svg" is what "/images/app2/task/head" shows. */
const files = import.meta.glob<string>('../drawn/**/*.svg', { eager: true, query: '?raw', import: 'default' })

export default Object.fromEntries(
  Object.entries(files).map(([file, picture]) => [
    file.slice('../drawn/'.length, -'.svg'.length),
    () => picture,
  ]),
) satisfies Pictures
