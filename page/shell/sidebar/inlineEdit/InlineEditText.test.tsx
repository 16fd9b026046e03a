import { cleanup, fireEvent, render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { IntlProvider } from 'react-intl'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { Toasts } from '../../../ui/toasts/Toasts'
import { ButtonList } from '../ButtonList'
import { InlineEditText } from './InlineEditText'

const onSave = vi.fn(async (_text: string) => {})
const onClick = vi.fn()

beforeEach(() => {
  vi.clearAllMocks()
  render(
    <IntlProvider locale="en">
      <ButtonList aria-label="Chats">
        <InlineEditText value="Report" singleClickEdit={false} onSave={onSave} onClick={onClick} />
      </ButtonList>
      <button type="button">Elsewhere</button>
      <Toasts />
    </IntlProvider>,
  )
})
afterEach(cleanup)

const field = () => screen.queryByRole('textbox')
const startEditing = () => userEvent.dblClick(screen.getByRole('button', { name: 'Report' }))
const leave = () => userEvent.click(screen.getByRole('button', { name: 'Elsewhere' }))

test.each<[string, string[], saved: string[]]>([
  ['Enter', ['New', '{Enter}'], ['New']],
  ['leaving the field', ['New', 'leave'], ['New']],
  ['Enter, then leaving', ['New', '{Enter}', 'leave', '{Enter}'], ['New']],
  ['Enter, then Escape', ['New', '{Enter}{Escape}'], ['New']],
  ['Escape, then leaving', ['New', '{Escape}', 'leave'], []],
  ['blanks only', [' Report ', '{Enter}'], []],
  ['no text', ['{Delete}', '{Enter}'], []],
])('%s: one request or none', async (_case, steps, saved) => {
  await startEditing()
  for (const step of steps) await (step === 'leave' ? leave() : userEvent.keyboard(step))
  expect(onSave.mock.calls.flat()).toEqual(saved)
  expect(field()).toBeNull()
})

test('a new name is saved when its list disappears', async () => {
  await startEditing()
  await userEvent.keyboard('New')
  cleanup()
  expect(onSave.mock.calls).toEqual([['New']])
})

test('Enter and Escape are ignored while an input method composes', async () => {
  await startEditing()
  for (const key of ['Enter', 'Escape'])
    fireEvent.keyDown(field() ?? document.body, { key, isComposing: true })
  expect(field()).toBeTruthy()
  expect(onSave).not.toHaveBeenCalled()
})

test('a failed save shows a toast and restores the old name', async () => {
  vi.spyOn(console, 'error').mockReturnValue()
  const failure = { message: 'Internal error', data: 'The disk is full' }
  let fail = () => {}
  onSave.mockImplementationOnce(
    () =>
      new Promise((_, reject) => {
        fail = () => reject(failure)
      }),
  )
  await startEditing()
  await userEvent.keyboard('New{Enter}')
  expect(field()).toHaveProperty('disabled', true)
  fail()
  expect(await screen.findByText('The disk is full')).toBeTruthy()
  const name = await screen.findByRole('button', { name: 'Report' })
  expect(document.activeElement).toBe(name)
})

test('a single click calls `onClick`, and F2 starts the edit', async () => {
  await userEvent.click(screen.getByRole('button', { name: 'Report' }))
  expect(onClick).toHaveBeenCalledOnce()
  await userEvent.keyboard('{F2}')
  expect(field()).toBe(document.activeElement)
})
