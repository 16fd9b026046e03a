import { cleanup, render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { IntlProvider } from 'react-intl'
import { afterEach, expect, test } from 'vitest'
import type { ToolProgress } from '../report/toolReport'
import { TodoDock } from './TodoDock'
import { buildTodoPlan } from './todoPlan'

afterEach(cleanup)

function dock(content: string, isRunning: boolean, activity?: ToolProgress) {
  const plan = buildTodoPlan(content)
  if (!plan) throw new Error('The test needs a plan')
  return (
    <IntlProvider locale="en">
      <TodoDock plan={plan} isRunning={isRunning} activity={activity} />
    </IntlProvider>
  )
}

const begun = '- [x] build\n- [>] test\n- [ ] publish'
const bars = () =>
  screen
    .getAllByRole('progressbar')
    .map((bar) => [bar.getAttribute('aria-label'), bar.firstElementChild?.getAttribute('style')])

test('a hidden plan comes back when it changes', async () => {
  const { rerender } = render(dock(begun, false))
  await userEvent.click(screen.getByRole('button', { name: 'Hide plan bar' }))
  rerender(dock(begun, true))
  expect(screen.queryByTestId('todo-dock')).toBeNull()
  rerender(dock(begun.replace('>', 'x'), true))
  expect(screen.getByText('2/3')).toBeTruthy()
})

test('a running step shows the progress of its tool, if the tool reports it', () => {
  const { rerender } = render(dock(begun, true, { progress: 150, total: 100 }))
  expect(bars()).toEqual([
    ['Plan', 'width: 33%;'],
    ['test', 'width: 100%;'],
  ])
  rerender(dock(begun, true, { progress: 5, total: 0 }))
  expect(bars()).toHaveLength(1)
  expect(screen.getByText('5/0')).toBeTruthy()
  for (const [content, isRunning, activity] of [
    [begun, true, { progress: 5 }],
    [begun, false, { progress: 5, total: 10 }],
    ['- [x] build', true, { progress: 5, total: 10 }],
  ] as const) {
    rerender(dock(content, isRunning, activity))
    expect(screen.queryByTestId('todo-dock-step-progress')).toBeNull()
  }
})
