import { build, type Rolldown } from 'vite'
import { expect, test } from 'vitest'
import { SHARED, START } from './chunks.ts'
import { iconFont } from './icon-font.ts'

/** Builds an app that shows this icon on a page of its own. */
async function built(icon: string) {
  const files: Record<string, string> = {
    [START]: `import 'vant/es/icon/index.css'; import('${SHARED}')`,
    [SHARED]: `import '${SHARED}.css'; document.title = '${icon}'`,
    [`${SHARED}.css`]: 'p { margin: 0 }',
  }
  const result = await build({
    configFile: false,
    logLevel: 'silent',
    plugins: [
      { name: 'files', resolveId: id => (id in files ? id : null), load: id => files[id] },
      iconFont(),
    ],
    build: { write: false, rolldownOptions: { input: START } },
  })
  const { output } = result as Rolldown.RolldownOutput
  const [styles] = output.filter(({ fileName }) => /shared.*\.css$/.test(fileName))
  return styles as Rolldown.OutputAsset
}

test('styles get another name when only their icons have changed', async () => {
  const [like, star] = [await built('like-o'), await built('star-o')]
  expect(like.source).toContain('U+')
  expect(like.source).not.toBe(star.source)
  expect(like.fileName).not.toBe(star.fileName)
  expect((await built('like-o')).fileName).toBe(like.fileName)
})
