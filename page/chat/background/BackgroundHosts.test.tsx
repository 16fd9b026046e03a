import { cleanup, render, screen } from '@testing-library/react'
import { IntlProvider } from 'react-intl'
import { MemoryRouter } from 'react-router'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { countSent, endTurn, jobs, pass, prompts, setReconnecting } from './testConnection'
import { agent, call, plan } from './testConversation'
import { bridge, openWindow, startAfresh } from './testWindow'

vi.mock('../../core/acp/connection', () => import('./testConnection'))

let page: Awaited<ReturnType<typeof openWindow>>
beforeEach(async () => {
  startAfresh()
  page = await openWindow()
  const { BackgroundHosts } = await import('./BackgroundHosts')
  const { Toasts } = await import('../../ui/toasts/Toasts')
  render(
    <IntlProvider locale="en">
      <MemoryRouter>
        <BackgroundHosts />
        <Toasts />
      </MemoryRouter>
    </IntlProvider>,
  )
})
afterEach(() => {
  cleanup()
  window.location.hash = ''
  page.close()
})

const minutes = 60_000
const job = {
  id: 'j1',
  sessionId: 's',
  command: 'make',
  logPath: '/tmp/j1.log',
  pid: 1,
  startedAt: 1,
  state: 'finished',
  exitCode: 0,
  outcomeUnknown: false,
  claimed: false,
}

/** Starts a turn with an unfinished plan, which waits for a permission. */
async function askPermission() {
  await page.load()
  await page.write('Release')
  page.add(agent(plan('[>] test', '[ ] publish'), 'First the tests.', call('developer__shell')))
  const answer = page.handlePermissionRequest({
    sessionId: 's',
    toolCall: { toolCallId: 'developer__shell' },
    options: [],
  })
  await pass(minutes)
  return answer
}

test('after a stop no automatic prompt or notification follows until the user writes', async () => {
  const asking = askPermission()
  await pass(minutes)
  await page.stop()
  expect(await asking).toEqual({ outcome: { outcome: 'cancelled' } })
  await endTurn()
  await pass(20 * minutes)

  await setReconnecting(true)
  await setReconnecting(false)
  await page.load(...page.getMessages())
  await pass(20 * minutes)
  expect(prompts()).toEqual(['Release'])
  expect(countSent('session/cancel')).toBe(1)
  expect(screen.queryByRole('alert')).toBeNull()
  expect(bridge.playNotificationSound).not.toHaveBeenCalled()
})

test('a job that ends after a stop shows a toast, and is reported once its chat is opened', async () => {
  const asking = askPermission()
  await pass(minutes)
  await page.stop()
  await asking
  await endTurn()
  jobs.push({ ...job })
  await pass(20 * minutes)
  expect(screen.getAllByRole('alert')).toHaveLength(1)
  expect(screen.getByRole('alert').textContent).toContain('Open that conversation')
  expect([prompts(), jobs[0]?.claimed]).toEqual([['Release'], false])

  window.location.hash = '#/pair?resumeSessionId=s'
  await pass(minutes)
  const report = expect.stringMatching(/^（后台任务完成）任务：make\n/)
  expect(prompts()).toEqual(['Release', report])
  page.add(agent('It is built.'))
  await endTurn()
  await pass(20 * minutes)
  // The stopped plan isn't continued.
  expect(prompts()).toHaveLength(2)
})
