import { cleanup, render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { IntlProvider } from 'react-intl'
import { afterEach, expect, test, vi } from 'vitest'
import { JsonSchemaForm } from './JsonSchemaForm'

afterEach(cleanup)

type Schema = Record<string, unknown>

function show(properties: Record<string, Schema>, required: string[] = []) {
  const onSubmit = vi.fn()
  render(
    <IntlProvider locale="en">
      <JsonSchemaForm schema={{ type: 'object', properties, required }} onSubmit={onSubmit} />
    </IntlProvider>,
  )
  const user = userEvent.setup()
  return { user, onSubmit, submit: () => user.click(screen.getByRole('button')) }
}

test.each<[string, Schema, optional: Schema, required: Schema | 'refused']>([
  ['a text', { type: 'string' }, { field: '' }, 'refused'],
  ['a default', { type: 'string', default: 'main' }, { field: 'main' }, { field: 'main' }],
  ['a text that may not be empty', { type: 'string', minLength: 3 }, {}, 'refused'],
  ['an address', { type: 'string', format: 'email' }, {}, 'refused'],
  ['texts to choose from', { enum: ['a', 'b'] }, {}, { field: 'a' }],
  ['numbers to choose from', { type: 'integer', enum: [3, 5] }, {}, { field: 3 }],
  ['a number', { type: 'number' }, {}, { field: 0 }],
  ['a number from 2 up', { type: 'integer', minimum: 2 }, {}, { field: 2 }],
  ['a checkbox', { type: 'boolean' }, { field: false }, { field: false }],
])('submits %s without input', async (_case, field, optional, required) => {
  const { onSubmit, submit } = show({ field })
  await submit()
  expect(onSubmit).toHaveBeenCalledExactlyOnceWith(optional)
  cleanup()

  const strict = show({ field }, ['field'])
  await strict.submit()
  expect(strict.onSubmit.mock.calls).toEqual(required === 'refused' ? [] : [[required]])
  expect(!!screen.queryByText('This field is required')).toBe(required === 'refused')
})

test.each<[typed: string, Schema, outcome: unknown]>([
  ['ab', { type: 'string', minLength: 3 }, 'Minimum length is 3'],
  ['abc', { type: 'string', minLength: 3 }, { field: 'abc' }],
  ['12', { type: 'string', title: 'The field' }, { field: '12' }],
  ['3.7', { type: 'integer' }, { field: 3 }],
  ['1.200', { type: 'integer' }, { field: 1200 }],
  ['-1,200,000', { type: 'integer' }, { field: -1_200_000 }],
  ['１２', { type: 'integer' }, { field: 12 }],
  ['twelve', { type: 'integer' }, 'Enter a whole number'],
  ['{Backspace}', { type: 'integer', default: 5 }, {}],
  ['3.7', { type: 'number' }, { field: 3.7 }],
  ['1.05', { type: 'number' }, { field: 1.05 }],
  ['10', { type: 'integer', maximum: 9 }, 'Maximum value is 9'],
  ['-1', { type: 'number', minimum: 0 }, 'Minimum value is 0'],
  ['{Backspace}', { type: 'number', default: 5 }, {}],
])('%s typed into %o gives %o', async (typed, field, outcome) => {
  const { user, onSubmit } = show({ field })
  const input = screen.getByLabelText(String(field.title ?? 'field'))
  await user.clear(input)
  await user.type(input, `${typed}{Enter}`)
  if (typeof outcome === 'string') expect(screen.getByText(outcome)).toBeTruthy()
  expect(onSubmit.mock.calls).toEqual(typeof outcome === 'string' ? [] : [[outcome]])
})

test('a selected value keeps its type and can be cleared', async () => {
  const { user, onSubmit, submit } = show({ port: { type: 'integer', enum: [80, 443] } })
  await user.selectOptions(screen.getByLabelText('port'), '443')
  await submit()
  await user.selectOptions(screen.getByLabelText('port'), 'Select...')
  await submit()
  expect(onSubmit.mock.calls).toEqual([[{ port: 443 }], [{}]])
})

test('errors are shown at their fields until corrected, and the first invalid field gets the focus', async () => {
  const text = { type: 'string' }
  const { user, onSubmit, submit } = show({ note: text, name: text, tag: text }, ['name', 'tag'])
  await submit()
  expect(screen.getAllByText('This field is required')).toHaveLength(2)
  expect(document.activeElement).toBe(screen.getByLabelText(/name/))
  await user.keyboard('Qem')
  expect(screen.getAllByText('This field is required')).toHaveLength(1)
  await user.type(screen.getByLabelText(/tag/), 'v1{Enter}')
  expect(onSubmit).toHaveBeenCalledExactlyOnceWith({ note: '', name: 'Qem', tag: 'v1' })
})
