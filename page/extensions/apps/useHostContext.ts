import type { McpUiHostContext } from '@modelcontextprotocol/ext-apps/app-bridge'
import { type RefObject, useEffect, useMemo, useState } from 'react'
import { useIntl } from 'react-intl'
import type { ToolInfo } from '../../../protocol/records/tools'
import { listSessionTools } from '../../core/mcp/tools'
import { useTheme } from '../../ui/theme/ThemeProvider'
import {
  findAvailableModes,
  type McpAppDisplayMode,
  mcpAppSizeStyle,
  toAppMode,
} from './modes/displayModes'

/** Tools by session and extension, requested once for all apps. */
const knownTools = new Map<string, Promise<ToolInfo[]>>()

function getCachedSessionTools(sessionId: string, extensionName: string): Promise<ToolInfo[]> {
  const key = `${sessionId}:${extensionName}`
  const tools = knownTools.get(key) ?? listSessionTools(sessionId, extensionName)
  knownTools.set(key, tools)
  tools.catch(() => knownTools.delete(key))
  return tools
}

interface ToolPlace {
  sessionId?: string
  extensionName: string
  toolName?: string
}

function useToolInfo({ sessionId, extensionName, toolName }: ToolPlace) {
  const [tool, setTool] = useState<ToolInfo>()
  useEffect(() => {
    if (!sessionId || !toolName) return
    let isCurrent = true
    const isTool = ({ name }: ToolInfo) => name === `${extensionName}__${toolName}`
    getCachedSessionTools(sessionId, extensionName).then(
      (tools) => isCurrent && setTool(tools.find(isTool)),
      // Ignores errors: the tool's description is optional for apps.
      () => {},
    )
    return () => {
      isCurrent = false
    }
  }, [sessionId, extensionName, toolName])
  return tool
}

function useSize(box: RefObject<HTMLElement | null>) {
  const [width, setWidth] = useState(0)
  const [height, setHeight] = useState(0)
  useEffect(() => {
    if (!box.current) return
    const observer = new ResizeObserver(([entry]) => {
      // Hidden elements report a width of 0, which isn't the app's size.
      if (!entry || entry.contentRect.width === 0) return
      setWidth(Math.round(entry.contentRect.width))
      setHeight(Math.round(entry.contentRect.height))
    })
    observer.observe(box.current)
    return () => observer.disconnect()
  }, [box])
  return { width, height }
}

interface Options extends ToolPlace {
  mode: McpAppDisplayMode
  declaredModes: unknown
  /** Element that contains the app, whose size is reported to it. */
  content: RefObject<HTMLElement | null>
}

/** The environment as reported to the app, such as theme, language, size and display mode. */
export function useHostContext(options: Options): McpUiHostContext {
  const { toolName, mode, declaredModes } = options
  const { resolvedTheme: theme, mcpHostStyles: styles } = useTheme()
  const { locale } = useIntl()
  const tool = useToolInfo(options)
  const { width, height } = useSize(options.content)
  return useMemo(
    () => ({
      ...(tool &&
        toolName && {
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
      displayMode: toAppMode(mode),
      availableDisplayModes: findAvailableModes(mode, declaredModes),
      containerDimensions: mcpAppSizeStyle(mode, width, height),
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
    [tool, toolName, theme, styles, mode, declaredModes, width, height, locale],
  )
}
