import { cleanup, fireEvent, render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { IntlProvider } from 'react-intl'
import { afterEach, expect, test, vi } from 'vitest'
import { Button } from './Button'
import { ConfirmationModal } from './ConfirmationModal'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuTrigger,
} from './DropdownMenu'
import { snakeToTitleCase } from './snakeToTitleCase'

afterEach(cleanup)

test("a caller's class replaces the one of the same style", () => {
  render(<Button className="h-20 px-1">Go</Button>)
  const classes = screen.getByRole('button').className.split(' ')
  expect(classes).toEqual(expect.arrayContaining(['h-20', 'px-1']))
  expect(classes).not.toContain('h-9')
  expect(classes).not.toContain('px-4')
})

test('a confirmation is cancelled by Escape and by its close control, in the page’s language', async () => {
  const onCancel = vi.fn()
  render(
    <IntlProvider locale="de" messages={{ 'dialog.close': 'Schließen' }} onError={() => {}}>
      <ConfirmationModal
        isOpen
        title="Delete?"
        message=""
        onConfirm={vi.fn()}
        onCancel={onCancel}
      />
    </IntlProvider>,
  )
  await userEvent.keyboard('{Escape}')
  await userEvent.click(screen.getByRole('button', { name: 'Schließen' }))
  expect(onCancel).toHaveBeenCalledTimes(2)
})

test.each([
  ['clicked', 'from a field', 'textbox'],
  ['opened by keyboard', 'from its button', 'button'],
])('a menu that is %s %s gives the focus back there', async (how, _from, role) => {
  render(
    <>
      <textarea />
      <DropdownMenu>
        <DropdownMenuTrigger>Model</DropdownMenuTrigger>
        <DropdownMenuContent>
          <DropdownMenuItem>Other</DropdownMenuItem>
        </DropdownMenuContent>
      </DropdownMenu>
    </>,
  )
  const button = screen.getByRole('button')
  screen.getByRole('textbox').focus()
  // Opens the menu on a press, which leaves the focus where it is.
  if (how === 'clicked') fireEvent.pointerDown(button, { button: 0 })
  else await userEvent.keyboard('{Tab}{Enter}')
  await userEvent.click(screen.getByRole('menuitem'))
  await vi.waitFor(() => expect(document.activeElement).toBe(screen.getByRole(role)))
})

test.each([
  ['list_my_FILES', 'List My Files'],
  ['text-EDITOR', 'Text-editor'],
])('%s reads %s', (name, title) => {
  expect(snakeToTitleCase(name)).toBe(title)
})
