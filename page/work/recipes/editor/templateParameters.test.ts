/*
 * Checks which placeholders are recognised, how they are merged into the parameter list, and when
 * a parameter counts as used.
 */
import { expect, test } from 'vitest'
import type { RecipeParameter } from '../../../../protocol/records/recipes'
import {
  extractTemplateVariables,
  isParameterUsed,
  syncTemplateParameters,
  type TemplateTexts,
} from './templateParameters'

test.each([
  ['{{ name }} and {{name}}, {{other}}', ['name', 'other']],
  ['{{1st}} {{a-b}} {{a b}} {{}} {{a\nb}}', []],
  ['{{__proto__}} {{constructor}}', ['__proto__', 'constructor']],
])('%j contains the placeholders %j', (text, names) => {
  expect(extractTemplateVariables(text)).toEqual(names)
})

const create = (key: string): RecipeParameter => ({
  key,
  description: '',
  input_type: 'string',
  requirement: 'required',
})
const texts = (change: Partial<TemplateTexts>): TemplateTexts => ({
  instructions: '',
  prompt: '',
  activities: [],
  ...change,
})

test('new placeholders are added first, and existing parameters keep their settings', () => {
  const own = { ...create('own'), description: 'By hand' }
  // The name constructor also exists on every plain object, so this catches a lookup that finds
  // inherited properties.
  const known = { ...create('constructor'), default: 'x' }
  const parameters = syncTemplateParameters(
    texts({ instructions: '{{constructor}}', prompt: '{{b}}', activities: ['message:{{a}}'] }),
    [own, known],
    create,
  )
  // Follows the order of instructions, prompt and activities, then the parameters without a
  // placeholder.
  expect(parameters).toEqual([known, create('b'), create('a'), own])
  // Uses toBe because the very same list must come back when nothing is new.
  expect(syncTemplateParameters(texts({ prompt: '{{a}}' }), parameters, create)).toBe(parameters)
})

test('a parameter counts as used with or without spaces, but not in part of a name', () => {
  const used = texts({ activities: ['Ask {{ a.b }}'] })
  // The dot must match literally, which rules out aXb, and a alone doesn't reach the closing
  // braces.
  expect(['a.b', 'aXb', 'a'].map((key) => isParameterUsed(key, used))).toEqual([true, false, false])
})
