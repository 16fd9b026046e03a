import { expect, test } from 'vitest'
import { pickDefaultModel } from './pickDefaultModel'
import { updateRecentModels } from './recentModels'

test.each([
  [['gpt-4o-mini', 'gpt-4o', 'claude-3-haiku'], 'gpt-4o'],
  [['gpt-4-32k', 'GPT-4', 'gpt-4o-mini'], 'GPT-4'],
  [['mistral', 'llama-3-8b'], 'llama-3-8b'],
  [['custom', 'qwen', 'mistral'], 'qwen'],
  [['custom', '__loading__'], undefined],
])('from %j, %s is preselected', (models, best) => {
  expect(pickDefaultModel(models.map((value) => ({ value })))).toBe(best)
})

test.each([
  ['new', ['new', 'a', 'b', 'c', 'd']],
  ['c', ['c', 'a', 'b', 'd', 'e']],
])('after %s the recent models are %j', (model, expected) => {
  const recent = ['a', 'b', 'c', 'd', 'e'].map((name) => ({ provider: 'p', model: name }))
  expect(updateRecentModels(recent, 'p', model).map((entry) => entry.model)).toEqual(expected)
})
