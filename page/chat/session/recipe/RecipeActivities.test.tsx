import { cleanup, fireEvent, render, screen } from '@testing-library/react'
import { IntlProvider } from 'react-intl'
import { afterEach, expect, test, vi } from 'vitest'
import { substituteRecipeParams } from '../../../core/recipes/substituteRecipeParams'
import { RecipeActivities } from './RecipeActivities'

afterEach(cleanup)

test('placeholders are replaced literally, and not within inserted values', () => {
  const values = { name: 'Ada', price: '$& {{name}}' }
  const text = '{{name}} and {{ name }} pay {{price}}, {{toString}} {{ other }}'
  expect(substituteRecipeParams(text, values)).toBe(
    'Ada and Ada pay $& {{name}}, {{toString}} {{ other }}',
  )
})

test('a long suggestion is shortened on its card but sent in full', () => {
  const append = vi.fn()
  const long = `${'x'.repeat(60)}{{tail}}`
  const activities = ['MESSAGE: Hello {{tail}}', long, 'Short']
  render(
    <IntlProvider locale="en">
      <RecipeActivities append={append} activities={activities} parameterValues={{ tail: 'end' }} />
    </IntlProvider>,
  )
  screen.getByText('Hello end')
  expect(screen.getAllByRole('button')).toHaveLength(2)
  fireEvent.click(screen.getByRole('button', { name: `${'x'.repeat(60)}...` }))
  expect(append).toHaveBeenCalledExactlyOnceWith(`${'x'.repeat(60)}end`)
})
