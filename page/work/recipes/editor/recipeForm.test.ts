import { expect, test } from 'vitest'
import { type Recipe, recipe } from '../../../../protocol/records/recipes'
import { buildRecipeFromForm, type RecipeFormState, recipeToFormState } from './recipeForm'

/** As the backend gets it. */
const save = (edited?: Recipe, change: Partial<RecipeFormState> = {}) =>
  JSON.parse(
    JSON.stringify(buildRecipeFromForm({ ...recipeToFormState(edited), ...change }, edited)),
  )

const stored = recipe.parse({
  version: '2.0.0',
  title: 'Report',
  description: 'Weekly',
  instructions: 'Write',
  activities: ['MESSAGE:Hi', 'Begin'],
  author: { contact: 'a', site: 'b' },
  retry: { max_retries: 1, checks: [{ type: 'shell', command: 'true' }] },
  settings: { temperature: 0.2, style: 'dry' },
  extensions: [{ type: 'stdio', name: 'notes', cmd: 'npx', colour: 'blue' }],
  parameters: [
    { key: 'a', input_type: 'date', requirement: 'user_prompt', description: 'A', mood: 1 },
  ],
  response: { json_schema: { type: 'object' }, strict: true },
  sub_recipes: [
    { name: 's', path: 'p', sequential_when_repeated: false, values: { x: '1' }, later: 1 },
  ],
  later: { deep: [1] },
})

test('an edited recipe keeps all that the form knows nothing of', () => {
  expect(save(stored, { title: 'Report 2' })).toEqual({ ...stored, title: 'Report 2' })
})

test('a new recipe leaves out what is empty, and its version to the backend', () => {
  const written = { title: 'T', description: 'D', prompt: 'P', jsonSchema: ' \n' }
  const { jsonSchema: _, ...sent } = written
  expect(save(undefined, written)).toEqual({
    ...sent,
    instructions: '',
    activities: [],
    parameters: [],
  })
})

const parameter = {
  key: 'a',
  input_type: 'select',
  requirement: 'optional',
  description: '',
} as const

test.each<[string, Partial<RecipeFormState>, object]>([
  [
    'blank lines are no options',
    { parameters: [{ ...parameter, options: ['x ', '', ' '] }] },
    { parameters: [{ ...parameter, options: ['x '] }] },
  ],
  [
    'a required parameter has no default, and only a selection has options',
    {
      parameters: [
        {
          ...parameter,
          requirement: 'required',
          input_type: 'string',
          default: 'x',
          options: ['x'],
        },
      ],
    },
    { parameters: [{ ...parameter, requirement: 'required', input_type: 'string' }] },
  ],
  ['the usual provider needs no name', { provider: undefined }, { settings: { temperature: 1 } }],
  [
    'a chosen model joins the other settings',
    { provider: 'p', model: 'm' },
    { settings: { temperature: 1, qem_provider: 'p', qem_model: 'm' } },
  ],
])('%s', (_case, change, saved) => {
  const edited = { ...stored, settings: { temperature: 1, qem_provider: 'old' } }
  expect(save(edited, change)).toEqual({ ...save(edited), ...saved })
})

test('a schema that a file names without giving one is an empty text', () => {
  const edited = { ...stored, response: { json_schema: null } }
  expect(recipeToFormState(edited).jsonSchema).toBe('')
})
