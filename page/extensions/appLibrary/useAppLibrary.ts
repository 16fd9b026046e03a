import { useEffect, useState } from 'react'
import type { McpAppRecord } from '../../../protocol/records/apps'
import { AppEvents, onAppEvent } from '../../core/appEvents'
import { currentChat } from '../../core/chat/currentChat'
import { createNewest } from '../../core/createNewest'
import { getErrorMessage } from '../../core/errors'
import { useStableCallback } from '../../core/hooks/useStableCallback'
import { deleteMcpApp, exportMcpApp, importMcpApp, listMcpApps } from '../../core/mcp/apps'
import { saveTextFile } from '../../core/saveTextFile'
import { useStore } from '../../core/store'

/** Lists the apps that the agent has built. They all belong to the built-in extension `apps`. */
async function listBuiltApps(sessionId?: string) {
  const apps = await listMcpApps(sessionId)
  return apps.filter(({ mcpServers }) => mcpServers.includes('apps'))
}

/** Lists each app once, in its stored position. The session's version replaces the stored one. */
function mergeApps(stored: readonly McpAppRecord[], offered: readonly McpAppRecord[]) {
  const apps = new Map([...stored, ...offered].map((app) => [app.uri, app]))
  return [...apps.values()]
}

interface AppLibrary {
  /** Undefined while loading, and when loading has failed. */
  apps?: readonly McpAppRecord[]
  error?: string
}

/** The apps stored by the backend and those of the current chat, with their actions. */
export function useAppLibrary() {
  const { sessionId: currentSession } = useStore(currentChat)
  const [{ apps, error }, setState] = useState<AppLibrary>({})
  const [deleting, setDeleting] = useState<readonly string[]>([])
  const [startRequest] = useState(createNewest)

  const change = (state: AppLibrary) => setState((now) => ({ ...now, ...state }))

  /** Drops stale responses: one from before a deletion would bring the deleted app back. */
  const refresh = useStableCallback(async (sessionId: string | undefined = currentSession) => {
    const isNewest = startRequest()
    const show = (state: AppLibrary) => isNewest() && change(state)
    let stored: McpAppRecord[] = []
    try {
      stored = await listBuiltApps()
      // Shows the stored apps without waiting for those of the session.
      if (!apps || !sessionId) show({ apps: stored, error: undefined })
      if (!sessionId) return
      const offered = await listBuiltApps(sessionId)
      show({ apps: mergeApps(stored, offered), error: undefined })
    } catch (failure) {
      console.warn('Failed to refresh apps:', failure)
      const isEmpty = stored.length === 0 && !apps?.length
      if (isEmpty) show({ apps: undefined, error: getErrorMessage(failure, 'Failed to load apps') })
      else if (stored.length > 0) show({ apps: stored })
    }
  })
  useEffect(() => void refresh(), [currentSession, refresh])
  useEffect(
    () =>
      onAppEvent(AppEvents.PLATFORM_EVENT, ({ extension, sessionId }) => {
        if (extension === 'apps') void refresh(sessionId)
      }),
    [refresh],
  )

  async function attempt(what: string, action: () => Promise<void>) {
    change({ error: undefined })
    try {
      await action()
    } catch (failure) {
      change({ error: getErrorMessage(failure, `Failed to ${what} app`) })
    }
  }

  return {
    apps,
    error,
    deleting,
    retry() {
      setState({})
      void refresh()
    },
    launch: (app: McpAppRecord) => attempt('launch', () => hostBridge.launchApp(app)),
    importFile: (file: File) =>
      attempt('import', async () => {
        await importMcpApp(await file.text())
        await refresh()
      }),
    exportToFile: (name: string) =>
      attempt('export', async () => {
        await saveTextFile(await exportMcpApp(name), { defaultPath: `${name}.html` })
      }),
    async remove(name: string) {
      setDeleting((others) => [...others, name])
      await attempt('delete', async () => {
        try {
          await deleteMcpApp(name)
          hostBridge.closeApp(name).catch(() => {})
          setState((now) => ({ ...now, apps: now.apps?.filter((app) => app.name !== name) }))
        } finally {
          // Reloads after a failure too: the app may already be gone.
          await refresh()
        }
      })
      setDeleting((others) => others.filter((other) => other !== name))
    },
  }
}
