import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { people } from '@server/sample/people'
import { useApp } from './app'

const app = useApp()

const shown = (page: Page) => page.locator('.page:not([inert])')
const press = (page: Page, name: string) => shown(page).getByRole('button', { name, exact: true }).click()
