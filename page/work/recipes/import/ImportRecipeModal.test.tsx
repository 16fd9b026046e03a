import { cleanup, screen, waitFor } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createTestBackend } from '../../../core/testBackend'
import { renderInWindow, serveExtensions, stubHost } from '../../../extensions/testExtensions'
import { recipe, recipeMethod, serveRecipes } from '../testRecipes'
import { findImportFaults } from './findImportFaults'
import { ImportRecipeModal } from './ImportRecipeModal'
import { getRecipeJsonSchema } from './recipeJsonSchema'

const backend = createTestBackend()
vi.mock('../../../core/acp/socketStream', () => ({ openSocketStream: () => backend.stream }))

beforeEach(() => {
  stubHost()
  serveExtensions(backend, [])
  serveRecipes(backend)
  vi.spyOn(console, 'error').mockReturnValue()
})
afterEach(cleanup)

const file = (size: number) => ({ deeplink: ' ', file: { size } })

test.each([
  [{ deeplink: ' ' }, { deeplink: 'Either of deeplink or recipe file are required' }],
  [{ deeplink: ' qem://recipe?config=x\n' }, {}],
  [{ deeplink: 'QEM://recipe?config=x' }, { deeplink: expect.stringContaining('Invalid') }],
  [file(1_048_576), {}],
  [file(1_048_577), { file: 'File is too large, max size is 1MB' }],
])('%j has the validation errors %j', (source, faults) => {
  expect(findImportFaults(source)).toEqual(faults)
})

const sources = { link: `qem://recipe?config=${encodeURIComponent(JSON.stringify(recipe))}` }

test.each(['link', 'file'])(
  'a recipe from a %s is added to the library as a new one',
  async (source) => {
    const onClose = vi.fn()
    const onSuccess = vi.fn()
    renderInWindow(<ImportRecipeModal isOpen onClose={onClose} onSuccess={onSuccess} />)
    const submit = () => userEvent.click(screen.getByRole('button', { name: 'Import Recipe' }))
    await submit()
    await screen.findByText('Either of deeplink or recipe file are required')
    if (source === 'link') {
      await userEvent.click(screen.getByLabelText('Recipe Deeplink'))
      await userEvent.paste(`${sources.link.slice(0, -3)}`)
      await submit()
      await screen.findByText('Failed to import recipe: Invalid deeplink or recipe format')
      await userEvent.clear(screen.getByLabelText('Recipe Deeplink'))
      await userEvent.paste(sources.link)
    } else {
      const chosen = new File([JSON.stringify(recipe)], 'greeter.json')
      await userEvent.upload(screen.getByLabelText('Recipe File'), chosen)
    }
    expect(onSuccess).not.toHaveBeenCalled()
    await submit()
    await waitFor(() => expect(onSuccess).toHaveBeenCalledOnce())
    expect(onClose).toHaveBeenCalledOnce()
    expect(backend.paramsOf(recipeMethod('save'))).toEqual([{ recipe }])
  },
)

test('the JSON schema covers all fields of a recipe', () => {
  const { title, required, properties } = getRecipeJsonSchema()
  expect([title, required]).toEqual(['Recipe', ['title', 'description']])
  expect(properties).toMatchObject({
    sub_recipes: { anyOf: [{ items: { properties: { values: {} } } }, { type: 'null' }] },
  })
})
