import type { Component } from 'vue'

/** Every page that a shipped app has, by its file. The table grows with each of them, so it loads after the first page. */
export const files = import.meta.glob<{ default: Component }>([
  '../views/**/*.vue',
  '!../views/**/components/**',
  '!../views/dev/**',
  '!../views/pages/account/debug.vue',
])
