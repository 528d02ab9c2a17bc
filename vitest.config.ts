import { availableParallelism } from 'node:os'
import { fileURLToPath } from 'node:url'
import { defineConfig, mergeConfig } from 'vitest/config'
import app from './vite.config.ts'

/** Those that start Vite itself. */
const WITH_VITE = ['src/utils/ws.test.ts', 'server/plugin.test.ts', 'build/icon-font.test.ts']

export default mergeConfig(
  app,
  defineConfig({
    test: {
      restoreMocks: true,
      // A busy machine is no reason to fail.
      testTimeout: 60_000,
      hookTimeout: 60_000,
      // A single worker would be handed all files at once, and run them in one world: there are two at least.
      maxWorkers: Math.max(availableParallelism() - 1, 2),
      // Workers keep what their files have loaded. Those that hold more than this are replaced.
      vmMemoryLimit: '250MB',
      projects: [
        {
          extends: true,
          test: {
            name: 'unit',
            environment: 'jsdom',
            include: ['{src,server,build}/**/*.test.ts'],
            exclude: WITH_VITE,
            // Each file still has a world of its own, without a process to start for it.
            pool: 'vmThreads',
            setupFiles: ['tests/setup.ts'],
            // Vitest would look for these pictures at the root of the disk, which has no such address on Windows.
            alias: { '/static': fileURLToPath(new URL('public/static', import.meta.url)) },
            server: { deps: { inline: ['vant'] } },
          },
        },
        {
          extends: true,
          test: {
            name: 'vite',
            include: WITH_VITE,
            setupFiles: ['tests/setup.ts'],
          },
        },
      ],
    },
  }),
)
