import { expect, test } from 'vitest'
import type { CreateWindowOptions } from './createMainWindow'
import { startUrl } from './startUrl'

test.each<[CreateWindowOptions, string]>([
  [{}, '/?'],
  [{ viewType: 'recipes', initialMessage: 'hello' }, '/recipes?'],
  [{ viewType: 'constructor' }, '/?'],
  [{ initialMessage: 'hello' }, '/pair?'],
  [{ recipeDeeplink: 'eyJ9', viewType: 'chat' }, '/pair?'],
  [{ resumeSessionId: 'a b' }, '/pair?resumeSessionId=a+b'],
  [{ resumeSessionId: '7', viewType: 'settings' }, '/settings?resumeSessionId=7'],
])('%o opens at %s', (options, route) => {
  expect(startUrl('file:///app/index.html', options)).toBe(`file:///app/index.html#${route}`)
})
