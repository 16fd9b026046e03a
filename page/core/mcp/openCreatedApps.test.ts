import { afterAll, expect, test, vi } from 'vitest'
import { handleSessionUpdate } from '../chat/backendNotifications'
import { createTestBackend, stubBridge } from '../testBackend'
import { installPlatformEventListener } from './openCreatedApps'

const backend = createTestBackend()
vi.mock('../acp/socketStream', () => ({ openSocketStream: () => backend.stream }))
afterAll(() => vi.unstubAllGlobals())

const app = (name: string, server: string) => ({
  name,
  uri: `ui://${name}`,
  mcpServers: [server],
  deletable: true,
})
backend.answers['_qem/unstable/apps/list'] = () => ({
  apps: [app('chart', 'apps'), app('clock', 'other')],
})

test.each([
  ['apps', 'app_created', 'chart', { launchApp: [app('chart', 'apps')] }],
  ['apps', 'app_updated', 'chart', { refreshApp: [app('chart', 'apps')] }],
  ['apps', 'app_deleted', 'gone', { closeApp: ['gone'] }],
  ['apps', 'app_created', 'clock', {}],
  ['other', 'app_created', 'clock', {}],
])('extension %s sends %s for %s', async (extension, event_type, app_name, expected) => {
  const { launchApp, refreshApp, closeApp } = stubBridge()
  const stop = installPlatformEventListener()
  const params = { extension, event_type, app_name }
  await handleSessionUpdate({
    sessionId: 's',
    update: {
      sessionUpdate: 'tool_call_update',
      toolCallId: 't',
      _meta: { toolNotification: { type: 'platform_event', params } },
    },
  })
  stop()
  // Leaves enough time for an app to open by mistake.
  await new Promise((resolve) => setTimeout(resolve, 20))
  const calls = () =>
    Object.entries({ launchApp, refreshApp, closeApp }).flatMap(([name, { mock }]) =>
      mock.calls.map((args) => [name, args]),
    )
  await expect.poll(() => Object.fromEntries(calls())).toEqual(expected)
})
