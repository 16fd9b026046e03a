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

/** A turn with an open plan that waits for a permission. */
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

test('after a stop nothing is said or done, whatever happens, until the user writes', async () => {
  const asking = askPermission()
  await pass(minutes)
  await page.stop()
  expect(await asking).toEqual({ outcome: { outcome: 'cancelled' } })
  await endTurn()
  jobs.push({ ...job })
  await pass(20 * minutes)

  await setReconnecting(true)
  await setReconnecting(false)
  await page.load(...page.getMessages())
  await pass(20 * minutes)
  expect(prompts()).toEqual(['Release'])
  expect(countSent('session/cancel')).toBe(1)
  expect(jobs[0]?.claimed).toBe(false)
  expect(screen.queryByRole('alert')).toBeNull()
  expect(bridge.playNotificationSound).not.toHaveBeenCalled()

  await page.write('Go on')
  page.add(agent('Published.'))
  await endTurn()
  await pass(minutes)
  expect(prompts()).toEqual([
    'Release',
    'Go on',
    expect.stringMatching(/^（后台任务完成）任务：make\n/),
  ])
})
