import { cleanup, fireEvent, render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { IntlProvider } from 'react-intl'
import { ToastContainer } from 'react-toastify'
import { afterEach, test, vi } from 'vitest'
import { GitBranchIndicator } from './GitBranchIndicator'

afterEach(cleanup)

test('a branch switched elsewhere shows when the user is back; a refusal without a word is explained', async () => {
  let branch = 'main'
  vi.stubGlobal('hostBridge', {
    getGitBranchInfo: async () => ({ branch }),
    listGitBranches: async () => ['main', 'Feature/login'],
    switchGitBranch: async () => ({ success: false }),
  })
  render(
    <IntlProvider locale="en">
      <GitBranchIndicator dir="/work" />
      <ToastContainer />
    </IntlProvider>,
  )
  await screen.findByRole('button', { name: 'main' })
  branch = 'a1b2c3d'
  fireEvent(window, new Event('focus'))
  await userEvent.click(await screen.findByRole('button', { name: 'a1b2c3d' }))
  await userEvent.keyboard('feat{ArrowUp}{Enter}')
  await screen.findByText('Failed to switch to Feature/login')
  await screen.findByText('You may have uncommitted changes.')
})
