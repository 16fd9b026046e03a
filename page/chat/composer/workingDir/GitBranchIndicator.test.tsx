import { cleanup, fireEvent, render, screen, waitFor } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { IntlProvider } from 'react-intl'
import { ToastContainer } from 'react-toastify'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { GitBranchIndicator } from './GitBranchIndicator'

afterEach(cleanup)

let branch = 'main'
const switchGitBranch = vi.fn(async (_dir: string, wanted: string) => {
  branch = wanted
  return { success: true }
})

beforeEach(() => {
  branch = 'main'
  vi.stubGlobal('hostBridge', {
    getGitBranchInfo: async () => ({ branch }),
    listGitBranches: async () => ['main', 'Feature/login'],
    switchGitBranch,
  })
})

const renderIn = (...dirs: string[]) =>
  render(
    <IntlProvider locale="en">
      {dirs.map((dir) => (
        <GitBranchIndicator key={dir} dir={dir} />
      ))}
      <ToastContainer />
    </IntlProvider>,
  )

test('a branch switched elsewhere shows when the window gets the focus; a failure without a reason is explained', async () => {
  renderIn('/work')
  await screen.findByRole('button', { name: 'main' })
  branch = 'a1b2c3d'
  fireEvent(window, new Event('focus'))
  await userEvent.click(await screen.findByRole('button', { name: 'a1b2c3d' }))
  switchGitBranch.mockResolvedValueOnce({ success: false })
  await userEvent.keyboard('feat{ArrowUp}{Enter}')
  await screen.findByText('Failed to switch to Feature/login')
  await screen.findByText('You may have uncommitted changes.')
})

test('switching the branch in one chat updates all chats in the repository', async () => {
  renderIn('/work', '/work/notes')
  const [first] = await screen.findAllByRole('button', { name: 'main' })
  if (first) await userEvent.click(first)
  await userEvent.click(await screen.findByRole('menuitem', { name: 'Feature/login' }))
  await waitFor(() =>
    expect(screen.getAllByRole('button', { name: 'Feature/login' })).toHaveLength(2),
  )
})
