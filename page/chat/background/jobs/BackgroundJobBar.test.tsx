import { act, cleanup, fireEvent, render, screen } from '@testing-library/react'
import { IntlProvider } from 'react-intl'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { jobs, pass, resetConnection } from '../testConnection'
import { BackgroundJobBar } from './BackgroundJobBar'

vi.mock('../../../core/acp/connection', () => import('../testConnection'))

const tailBackgroundLog = vi.fn()
const writeClipboardText = vi.fn(async () => {})

beforeEach(() => {
  vi.useFakeTimers()
  resetConnection()
  vi.stubGlobal('hostBridge', { tailBackgroundLog, writeClipboardText })
})
afterEach(() => {
  cleanup()
  vi.clearAllMocks()
})

const run = (id: string, sessionId: string, seconds: number, command = id) =>
  jobs.push({
    id,
    sessionId,
    command,
    logPath: `/logs/${id}.log`,
    pid: 1,
    startedAt: Math.floor(Date.now() / 1000) - seconds,
    state: 'running',
    outcomeUnknown: false,
    claimed: false,
  })

const wait = (milliseconds: number) => act(() => pass(milliseconds))
const press = (name: string | RegExp) => fireEvent.click(screen.getByRole('button', { name }))

async function open(sessionId: string) {
  render(
    <IntlProvider locale="en">
      <BackgroundJobBar sessionId={sessionId} />
    </IntlProvider>,
  )
  await wait(0)
}

test('the bar is shown while commands run, and marks those of other chats', async () => {
  await open('s')
  expect(screen.queryByTestId('background-job-bar')).toBeNull()
  run('make', 's', 65)
  run('serve', 'other', 3725)
  await wait(5000)
  press(/^2 command\(s\) still running.* 1:02:10 Details$/)
  expect(screen.getByRole('button', { name: /^make/ }).textContent).toBe('make01:10')
  expect(screen.getByRole('button', { name: /^serve/ }).textContent).toContain('other conversation')

  for (const job of jobs) job.state = 'finished'
  await wait(5000)
  expect(screen.queryByTestId('background-job-bar')).toBeNull()
})

test('the log of the open command is polled, with longer pauses after each failure', async () => {
  run('ssh', 's', 1, 'ssh host make > /tmp/a.log')
  run('other', 's', 1)
  await open('s')
  press(/still running/)
  tailBackgroundLog.mockResolvedValue({ ok: false, reason: 'missing' })
  press(/^ssh/)
  await wait(0)
  screen.getByText(/^Could not read the log file/)
  await wait(5000 + 15_000 + 45_000)
  expect(tailBackgroundLog).toHaveBeenCalledTimes(4)
  expect(tailBackgroundLog).toHaveBeenLastCalledWith({
    path: '/tmp/a.log',
    command: 'ssh host make > /tmp/a.log',
    lines: 6,
  })

  tailBackgroundLog.mockResolvedValue({ ok: true, lines: [], size: 0, truncated: false })
  await wait(45_000)
  screen.getByTestId('log-tip-sshTty')
  tailBackgroundLog.mockResolvedValue({ ok: true, lines: ['a', 'b'], size: 4, truncated: false })
  await wait(5000)
  screen.getByText(/^a\s+b$/)

  press('stdout → a.log')
  await wait(0)
  expect(writeClipboardText).toHaveBeenCalledWith('/tmp/a.log')
  expect(screen.getAllByRole('button', { name: 'Copied' })).toHaveLength(2)
  press(/^other/)
  await wait(5000)
  expect(tailBackgroundLog.mock.lastCall?.[0].path).toBe('/logs/other.log')
})
