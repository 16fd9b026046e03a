/*
 * Checks the way from a stored recipe to form values and back to the recipe that is sent. The save
 * helper makes this round trip and applies a change in between. It also passes the result through
 * JSON, which drops keys set to undefined, so the tests see only what would be sent.
 */
import { expect, test } from 'vitest'
import { type Recipe, recipe } from '../../../../protocol/records/recipes'
import { buildRecipeFromForm, type RecipeFormState, recipeToFormState } from './recipeForm'

/** The recipe as the backend receives it. */
const save = (edited?: Recipe, change: Partial<RecipeFormState> = {}) =>
  JSON.parse(
    JSON.stringify(buildRecipeFromForm({ ...recipeToFormState(edited), ...change }, edited)),
  )

/**
 * Mixes known fields with extra ones at several depths, such as colour, mood and strict, to show
 * that saving keeps them. The parameter isn't optional but has a default, which must survive
 * because its requirement doesn't change.
 */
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
    {
      ...{ key: 'a', input_type: 'date', requirement: 'user_prompt', description: 'A' },
      ...{ default: 'x', mood: 1 },
    },
  ],
  response: { json_schema: { type: 'object' }, strict: true },
  sub_recipes: [
    { name: 's', path: 'p', sequential_when_repeated: false, values: { x: '1' }, later: 1 },
  ],
  later: { deep: [1] },
})

test("an edited recipe keeps fields that the form doesn't know", () => {
  expect(save(stored, { title: 'Report 2' })).toEqual({ ...stored, title: 'Report 2' })
})

test('a new recipe omits empty fields and the version, which the backend sets', () => {
  // The schema consists only of whitespace, so no response is expected.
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

// Each last entry lists only the top-level fields that should differ from saving the same recipe
// unchanged.
test.each<[string, Partial<RecipeFormState>, object]>([
  [
    'blank options are dropped',
    { parameters: [{ ...parameter, options: ['x ', '', ' '] }] },
    { parameters: [{ ...parameter, options: ['x '] }] },
  ],
  [
    'a parameter that becomes required has no default, and only selections have options',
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
  ['the default provider is omitted', { provider: undefined }, { settings: { temperature: 1 } }],
  [
    'a chosen model is added to the other settings',
    { provider: 'p', model: 'm' },
    { settings: { temperature: 1, qem_provider: 'p', qem_model: 'm' } },
  ],
])('%s', (_case, change, saved) => {
  // Starts with a provider, so that choosing the default one has something to remove while
  // temperature stays.
  const edited = { ...stored, settings: { temperature: 1, qem_provider: 'old' } }
  expect(save(edited, change)).toEqual({ ...save(edited), ...saved })
})

// Without special handling, the form would show the word null as the schema.
test('a null schema becomes an empty text', () => {
  const edited = { ...stored, response: { json_schema: null } }
  expect(recipeToFormState(edited).jsonSchema).toBe('')
})
