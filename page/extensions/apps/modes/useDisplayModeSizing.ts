import type { McpUiDisplayMode } from '@modelcontextprotocol/ext-apps/app-bridge'
import { useRef, useState } from 'react'
import { useStableCallback } from '../../../core/hooks/useStableCallback'
import { recallAppHeight, rememberAppHeight } from '../../../core/mcp/rememberedAppHeights'
import { prefersStill } from '../../../ui/reducedMotion'
import { answerModeRequest, type McpAppDisplayMode } from './displayModes'

/** Height limit in pixels. Taller apps scroll in their own frame. */
const maxHeight = 1200
/** Time after leaving full screen or floating in which apps still report their old height. */
const settlingMs = 300

const entranceClasses: Partial<Record<McpAppDisplayMode, string>> = {
  inline: 'mcp-enter-inline',
  fullscreen: 'mcp-enter-fullscreen',
  pip: 'mcp-enter-pip',
}

/** What an app has declared about itself. */
export interface AppDeclaration {
  displayModes?: unknown
  name?: string
}

/** Display mode and height of an app. */
export function useDisplayModeSizing(displayMode: McpAppDisplayMode, resourceUri: string) {
  const [activeDisplayMode, setActiveDisplayMode] = useState(displayMode)
  const [declared, setDeclared] = useState<AppDeclaration>({})
  const [inlineHeight, setInlineHeight] = useState(() => recallAppHeight(resourceUri))
  const [reportedHeight, setReportedHeight] = useState(0)
  const [entrance, setEntrance] = useState<string>()
  const returnedAt = useRef(Number.NEGATIVE_INFINITY)

  const changeDisplayMode = useStableCallback((mode: McpAppDisplayMode) => {
    if (mode === activeDisplayMode || displayMode === 'standalone') return
    if (mode === 'inline') returnedAt.current = performance.now()
    setActiveDisplayMode(mode)
    setEntrance(prefersStill() ? undefined : entranceClasses[mode])
  })

  return {
    activeDisplayMode,
    declared,
    setDeclared,
    changeDisplayMode,
    /** Handles an app's own request for a mode. Returns the mode that the app gets. */
    requestDisplayMode: useStableCallback(
      (wanted: McpUiDisplayMode, declared: unknown, isActivated: boolean) => {
        const mode = answerModeRequest(wanted, {
          active: activeDisplayMode,
          declared,
          isActivated,
          isPutBack: returnedAt.current > 0,
        })
        changeDisplayMode(mode)
        return mode
      },
    ),
    inlineHeight,
    reportedHeight,
    /** Returns whether the app's height in the conversation has changed. */
    reportHeight: useStableCallback((wanted: number) => {
      const height = Math.min(wanted, maxHeight)
      setReportedHeight(height)
      const isSettled = performance.now() - returnedAt.current > settlingMs
      if (activeDisplayMode !== 'inline' || !isSettled) return false
      setInlineHeight(height)
      rememberAppHeight(resourceUri, height)
      return height !== inlineHeight
    }),
    entrance,
    endEntrance: () => setEntrance(undefined),
  }
}
