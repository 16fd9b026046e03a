import type { McpUiHostContext } from '@modelcontextprotocol/ext-apps/app-bridge'
import { type RefObject, useEffect, useMemo, useState } from 'react'
import { useIntl } from 'react-intl'
import type { ToolInfo } from '../../../protocol/records/tools'
import { listSessionTools } from '../../core/mcp/tools'
import { useTheme } from '../../ui/theme/ThemeProvider'

/** The tools of an extension in a session, asked once for all its apps. */
const knownTools = new Map<string, Promise<ToolInfo[]>>()

function getCachedSessionTools(sessionId: string, extensionName: string): Promise<ToolInfo[]> {
  const key = `${sessionId}:${extensionName}`
  const tools = knownTools.get(key) ?? listSessionTools(sessionId, extensionName)
  knownTools.set(key, tools)
  tools.catch(() => knownTools.delete(key))
  return tools
}

function useToolInfo(sessionId: string, extensionName: string, toolName: string) {
  const [tool, setTool] = useState<ToolInfo>()
  useEffect(() => {
    let isCurrent = true
    const isTool = ({ name }: ToolInfo) => name === `${extensionName}__${toolName}`
    getCachedSessionTools(sessionId, extensionName).then(
      (tools) => isCurrent && setTool(tools.find(isTool)),
      // The app does without the description of its tool.
      () => {},
    )
    return () => {
      isCurrent = false
    }
  }, [sessionId, extensionName, toolName])
  return tool
}

function useWidth(box: RefObject<HTMLElement | null>): number {
  const [width, setWidth] = useState(0)
  useEffect(() => {
    if (!box.current) return
    const observer = new ResizeObserver(([entry]) =>
      setWidth(Math.round(entry?.contentRect.width ?? 0)),
    )
    observer.observe(box.current)
    return () => observer.disconnect()
  }, [box])
  return width
}

interface Options {
  sessionId: string
  extensionName: string
  toolName: string
  box: RefObject<HTMLElement | null>
}

/** What an app is told about the place it is shown in. */
export function useHostContext(options: Options): McpUiHostContext {
  const { sessionId, extensionName, toolName, box } = options
  const { resolvedTheme: theme, mcpHostStyles: styles } = useTheme()
  const { locale } = useIntl()
  const tool = useToolInfo(sessionId, extensionName, toolName)
  const width = useWidth(box)
  return useMemo(
    () => ({
      ...(tool && {
        toolInfo: {
          tool: {
            name: toolName,
            description: tool.description || undefined,
            inputSchema: { ...tool.inputSchema, type: 'object' as const },
          },
        },
      }),
      theme,
      styles: styles as McpUiHostContext['styles'],
      displayMode: 'inline',
      availableDisplayModes: ['inline'],
      ...(width > 0 && { containerDimensions: { width } }),
      locale,
      timeZone: Intl.DateTimeFormat().resolvedOptions().timeZone,
      userAgent: navigator.userAgent,
      platform: 'desktop',
      deviceCapabilities: {
        touch: navigator.maxTouchPoints > 0,
        hover: matchMedia('(hover: hover)').matches,
      },
      safeAreaInsets: { top: 0, right: 0, bottom: 0, left: 0 },
    }),
    [tool, toolName, theme, styles, width, locale],
  )
}
