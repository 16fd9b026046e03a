import { cleanup, render, screen, waitFor } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { IntlProvider } from 'react-intl'
import { ToastContainer } from 'react-toastify'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { DirSwitcher } from './DirSwitcher'

const bridge = {
  listRecentDirs: vi.fn(async (): Promise<string[]> => ['/work', '/notes']),
  listGitWorktreeDirs: vi.fn(async (_dir: string): Promise<string[]> => []),
  addRecentDir: vi.fn(async () => {}),
}

beforeEach(() => {
  vi.clearAllMocks()
  vi.stubGlobal('hostBridge', bridge)
})
afterEach(cleanup)

const element = (workingDir: string, onWorkingDirChange?: (dir: string) => Promise<void>) => (
  <IntlProvider locale="en">
    <DirSwitcher workingDir={workingDir} onWorkingDirChange={onWorkingDirChange} />
    <ToastContainer />
  </IntlProvider>
)
const open = (name: string) => userEvent.click(screen.getByRole('button', { name }))
const enter = (path: string) => userEvent.type(screen.getByRole('textbox'), `${path}{Enter}`)

test('a folder becomes a recent one only after the agent has changed to it', async () => {
  vi.spyOn(console, 'error').mockReturnValue()
  const change = vi.fn(async (_dir: string) => {}).mockRejectedValueOnce(new Error('Refused'))
  render(element('/work', change))
  await open('work')
  await userEvent.click(await screen.findByRole('menuitem', { name: /notes/ }))
  await screen.findByText('Failed to update working directory')
  expect(bridge.addRecentDir).not.toHaveBeenCalled()

  await open('work')
  await enter(' /notes/today ')
  expect(change).toHaveBeenLastCalledWith('/notes/today')
  expect(bridge.addRecentDir).toHaveBeenCalledWith('/notes/today')

  await open('work')
  await enter('"C:\\My notes"')
  expect(change).toHaveBeenLastCalledWith('C:\\My notes')
})

test('a relative path is refused and can be corrected', async () => {
  const change = vi.fn(async () => {})
  render(element('/work', change))
  await open('work')
  await enter('notes')
  await screen.findByText('Working directory must be an absolute path')
  expect(change).not.toHaveBeenCalled()
  expect(screen.getByRole('textbox')).toHaveProperty('value', 'notes')
})

test('worktrees of the previous folder that arrive late are ignored', async () => {
  let answerLate = (_dirs: string[]) => {}
  bridge.listGitWorktreeDirs.mockReturnValueOnce(
    new Promise((resolve) => {
      answerLate = resolve
    }),
  )
  const { rerender } = render(element('/work'))
  await open('work')
  rerender(element('/notes'))
  await waitFor(() => screen.getByRole('menuitem', { name: /work/ }))
  answerLate(['/work-second'])
  await new Promise((resolve) => setTimeout(resolve))
  expect(screen.queryByText('Git worktrees')).toBeNull()
})
