import { AppEvents, onAppEvent, type PlatformEvent } from '../appEvents'
import { listMcpApps } from './apps'

async function findApp(sessionId: string, name: unknown, extension: unknown) {
  const apps = await listMcpApps(sessionId)
  return apps.find(
    (candidate) =>
      candidate.name === name && candidate.mcpServers.some((server) => server === extension),
  )
}

/** Opens, reloads or closes an app's window when the agent creates, changes or deletes the app. */
async function handlePlatformAppEvent(
  type: unknown,
  { app_name: name, sessionId, extension }: PlatformEvent,
): Promise<void> {
  if (!sessionId) {
    console.warn('No sessionId in apps platform event, skipping')
    return
  }
  const app = await findApp(sessionId, name, extension)
  const logFailure = (text: string) => (error: unknown) => console.error(text, error)
  switch (type) {
    case 'app_created':
      if (app)
        await hostBridge.launchApp(app).catch(logFailure('Failed to launch newly created app:'))
      break
    case 'app_updated':
      if (app) await hostBridge.refreshApp(app).catch(logFailure('Failed to refresh updated app:'))
      break
    case 'app_deleted':
      if (typeof name === 'string' && name)
        await hostBridge.closeApp(name).catch(logFailure('Failed to close deleted app:'))
      break
    default:
      console.warn(`Unknown apps event type: ${type}`)
  }
}

/** Handles the events of the `apps` extension until the returned function is called. */
export const installPlatformEventListener = (): (() => void) =>
  onAppEvent(AppEvents.PLATFORM_EVENT, ({ event_type, ...event }) => {
    if (event.extension !== 'apps') return
    handlePlatformAppEvent(event_type, event).catch((error) =>
      console.error('Platform event handler failed for apps:', error),
    )
  })
