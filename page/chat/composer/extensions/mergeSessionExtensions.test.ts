import { expect, test } from 'vitest'
import type { ConfiguredExtension } from '../../../core/extensions/extensionConfig'
import { mergeSessionExtensions } from './mergeSessionExtensions'

const config = (name: string) => ({ type: 'builtin' as const, name })
const configured = (name: string, enabled: boolean): ConfiguredExtension => ({
  ...config(name),
  enabled,
  configKey: name,
})
const loaded = (name: string) => ({ ...config(name), extensionKey: name })

test('a session lists its loaded extensions and all configured ones', () => {
  const all = [configured('files', true), configured('memory', true), configured('apps', false)]
  const merged = mergeSessionExtensions(all, [loaded('own'), loaded('files')])
  expect(merged?.map((item) => [item.name, item.enabled, !!item.pendingInSession])).toEqual([
    ['files', true, false],
    ['memory', false, true],
    ['apps', false, false],
    ['own', true, false],
  ])
})

test.each([
  ['share a key', [configured('a', true), configured('a', false)]],
  ['have no key', [{ ...config('a'), enabled: true }]],
])('no merged list when extensions %s', (_case, all) => {
  expect(mergeSessionExtensions(all, [])).toBeUndefined()
})
