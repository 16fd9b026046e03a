/*
 * Checks the host together with the consent store: two requests are made at once, and each promise
 * must resolve with the answer given to its own dialog.
 */
import { cleanup, render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { IntlProvider } from 'react-intl'
import { afterEach, expect, test } from 'vitest'
import { requestRecipeConsent } from '../../core/recipes/recipeConsent'
import { RecipeWarningModalHost } from './RecipeWarningModalHost'

afterEach(cleanup)

test('recipes are asked about one after the other, and only a button answers', async () => {
  render(
    <IntlProvider locale="en">
      <RecipeWarningModalHost />
    </IntlProvider>,
  )
  // The empty description lets the test check that its label is left out.
  const recipe = { version: '1.0.0', title: 'First', description: '', instructions: 'Tidy up' }
  const first = requestRecipeConsent({ recipe, hasSecurityWarnings: false })
  const hidden = { recipe: { ...recipe, title: 'Second' }, hasSecurityWarnings: true }
  // Requested before the first is answered, so it has to wait its turn.
  const second = requestRecipeConsent(hidden)

  await screen.findByText('⚠️ New Recipe Warning')
  expect(screen.getByText('Tidy up')).toBeTruthy()
  expect(screen.queryByText('Description:')).toBeNull()
  // If Escape answered the request, the button below would be gone and `first` would resolve to
  // false.
  await userEvent.keyboard('{Escape}')
  await userEvent.click(screen.getByText('Trust and Execute'))
  expect(await first).toBe(true)

  await screen.findByText('⚠️ Security Warning')
  expect(screen.getByText(/contains hidden characters/)).toBeTruthy()
  await userEvent.click(screen.getByText('Cancel'))
  expect(await second).toBe(false)
  expect(screen.queryByRole('dialog')).toBeNull()
})
