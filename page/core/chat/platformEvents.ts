/*
 * Turns platform events into actions on app windows. The listener picks a handler by the event's
 * `extension`; the one for `apps` fetches the session's app list, looks up the app and has the
 * host launch, refresh or close its window. Failures end in the console.
 */
import { listMcpApps } from '../mcp/apps'
import { AppEvents, onAppEvent, type PlatformEvent } from './events'

/**
 * Name and server must both match, so an app of the same name from another extension isn't taken.
 */
async function findApp(sessionId: string, name: unknown, extension: unknown) {
  const apps = await listMcpApps(sessionId)
  return apps.find(
    (candidate) =>
      candidate.name === name && candidate.mcpServers.some((server) => server === extension),
  )
}

/** Keeps the windows of a session's apps in step with what the agent does to the apps. */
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
      // Closing needs only the name, so it works even if the list no longer contains the deleted
      // app.
      if (typeof name === 'string' && name)
        await hostBridge.closeApp(name).catch(logFailure('Failed to close deleted app:'))
      break
    default:
      console.warn(`Unknown apps event type: ${type}`)
  }
}

const handlers = new Map<unknown, typeof handlePlatformAppEvent>([['apps', handlePlatformAppEvent]])

/** Acts on what extensions tell the application, until the returned function is called. */
export const installPlatformEventListener = (): (() => void) =>
  onAppEvent(AppEvents.PLATFORM_EVENT, ({ event_type, ...event }) => {
    // For an extension without a handler, the optional call skips the `catch` too, and the event
    // is ignored.
    handlers
      .get(event.extension)?.(event_type, event)
      .catch((error) =>
        console.error(`Platform event handler failed for ${event.extension}:`, error),
      )
  })
