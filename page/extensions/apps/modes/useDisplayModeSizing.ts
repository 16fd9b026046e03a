import type { McpUiDisplayMode } from '@modelcontextprotocol/ext-apps/app-bridge'
import { useRef, useState } from 'react'
import { recallAppHeight, rememberAppHeight } from '../../../core/mcp/appHeights'
import { useStableCallback } from '../../../core/useStableCallback'
import { prefersStill } from '../../../ui/prefersStill'
import { findAvailableModes, type McpAppDisplayMode, toAppMode } from './displayModes'

/** What is higher scrolls in its own frame, and the conversation stays within reach. */
const greatestHeight = 1200
/** Apps go on telling the height of the mode that they have just left. */
const settlingMs = 300

const entrances: Partial<Record<McpAppDisplayMode, string>> = {
  inline: 'mcp-enter-inline',
  fullscreen: 'mcp-enter-fullscreen',
  pip: 'mcp-enter-pip',
}

/** What an app has told of itself. */
export interface AppDeclaration {
  displayModes?: unknown
  name?: string
}

/** In which way an app is shown, and how high it is. */
export function useDisplayModeSizing(displayMode: McpAppDisplayMode, resourceUri: string) {
  const [activeDisplayMode, setActiveDisplayMode] = useState(displayMode)
  const [declared, setDeclared] = useState<AppDeclaration>({})
  const [inlineHeight, setInlineHeight] = useState(() => recallAppHeight(resourceUri))
  const [reportedHeight, setReportedHeight] = useState(0)
  const [entrance, setEntrance] = useState<string>()
  const returnedAt = useRef(-settlingMs)

  const changeDisplayMode = useStableCallback((mode: McpAppDisplayMode) => {
    if (mode === activeDisplayMode || displayMode === 'standalone') return
    if (mode === 'inline') returnedAt.current = performance.now()
    setActiveDisplayMode(mode)
    setEntrance(prefersStill() ? undefined : entrances[mode])
  })

  return {
    activeDisplayMode,
    declared,
    takeDeclaration: setDeclared,
    changeDisplayMode,
    /** For the app itself, which has only the modes that it has declared. Answers the one it gets. */
    requestDisplayMode: useStableCallback(
      (mode: McpUiDisplayMode, displayModes: unknown, isUsed: boolean) => {
        const available = findAvailableModes(activeDisplayMode, displayModes)
        // An app that covers the window unasked could have the user click on what lies below it.
        if (!available.includes(mode) || (mode === 'fullscreen' && !isUsed))
          return toAppMode(activeDisplayMode)
        changeDisplayMode(mode)
        return mode
      },
    ),
    inlineHeight,
    reportedHeight,
    reportHeight: useStableCallback((wanted: number) => {
      const height = Math.min(wanted, greatestHeight)
      setReportedHeight(height)
      const isSettled = performance.now() - returnedAt.current > settlingMs
      if (activeDisplayMode !== 'inline' || !isSettled) return
      setInlineHeight(height)
      rememberAppHeight(resourceUri, height)
    }),
    entrance,
    endEntrance: () => setEntrance(undefined),
  }
}
