import { expect, test, vi } from 'vitest'
import { ToastService } from '../../ui/toasts/ToastService'
import { reportExtensionLoadResults } from './extensionLoadResults'

const good = { name: 'good', success: true }
const skipped = { name: 'skipped', success: false, skipped: true }
const bad = { name: 'bad', success: false, error: 'ENOENT' }

test.each([
  [[], []],
  [[good, skipped], ['dismiss']],
  [[bad], ['error']],
  [[good, bad, skipped], ['extensionLoading']],
])('the results %j lead to the toast calls %j', (results, expected) => {
  const toasts = ToastService.getInstance()
  const told: string[] = []
  for (const name of ['dismiss', 'error', 'extensionLoading'] as const)
    vi.spyOn(toasts, name).mockImplementation(() => {
      told.push(name)
      return ''
    })
  reportExtensionLoadResults(results)
  expect(told).toEqual(expected)
  vi.restoreAllMocks()
})
