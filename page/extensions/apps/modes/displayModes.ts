import type { McpUiDisplayMode, McpUiHostContext } from '@modelcontextprotocol/ext-apps/app-bridge'

/**
 * How an app is shown: in the conversation, over the whole window, floating beside the conversation,
 * or in a window of its own.
 */
export type McpAppDisplayMode = McpUiDisplayMode | 'standalone'

const switchableModes: McpUiDisplayMode[] = ['inline', 'fullscreen', 'pip']

/** Those that the app has declared. One that has declared none is offered none, but may ask for all. */
export const findEffectiveModes = (declared: unknown): McpUiDisplayMode[] =>
  switchableModes.filter((mode) => Array.isArray(declared) && declared.includes(mode))

/** The space an app has. What has no bound isn't named; what isn't laid out yet has no size. */
export function mcpAppSizeStyle(
  mode: McpAppDisplayMode,
  width: number,
  height: number,
): McpUiHostContext['containerDimensions'] {
  if (width <= 0) return undefined
  if (mode === 'inline') return { width }
  if (height <= 0) return undefined
  return mode === 'pip' ? { width, maxHeight: height } : { width, height }
}

/**
 * The mode as apps are told of it. They know of no windows of their own, and their library refuses
 * words that it doesn't know.
 */
export const toAppMode = (mode: McpAppDisplayMode): McpUiDisplayMode =>
  mode === 'standalone' ? 'fullscreen' : mode

export function findAvailableModes(mode: McpAppDisplayMode, declared: unknown): McpUiDisplayMode[] {
  if (mode === 'standalone') return [toAppMode(mode)]
  const effective = findEffectiveModes(declared)
  return effective.length > 0 ? effective : switchableModes
}
