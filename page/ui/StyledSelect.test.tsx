import { render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { expect, test, vi } from 'vitest'
import { StyledSelect } from './StyledSelect'

test('Enter submits the form only when no search is typed', async () => {
  const submit = vi.fn((event: React.FormEvent) => event.preventDefault())
  const options = [{ value: 'a', label: 'Apples' }]
  render(
    <form onSubmit={submit}>
      <StyledSelect aria-label="Fruit" options={options} value={options[0]} />
      <button type="submit">Save</button>
    </form>,
  )
  await userEvent.type(screen.getByRole('combobox'), 'pears{Enter}')
  expect(submit).not.toHaveBeenCalled()
  await userEvent.keyboard('{Escape}{Enter}')
  expect(submit).toHaveBeenCalledOnce()
})
