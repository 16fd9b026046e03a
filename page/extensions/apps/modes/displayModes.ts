import type { McpUiDisplayMode, McpUiHostContext } from '@modelcontextprotocol/ext-apps/app-bridge'

/** How an app is shown: in the conversation, full screen, floating or in its own window. */
export type McpAppDisplayMode = McpUiDisplayMode | 'standalone'

const switchableModes: McpUiDisplayMode[] = ['inline', 'fullscreen', 'pip']

/** Modes that get a button: only those that the app has declared. */
export const findEffectiveModes = (declared: unknown): McpUiDisplayMode[] =>
  switchableModes.filter((mode) => Array.isArray(declared) && declared.includes(mode))

/** Container size as reported to apps, without unbounded dimensions. Undefined before layout. */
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

/** Height of an app's frame, as a CSS length. `reported` is 0 until the app has reported one. */
export function chooseFrameHeight(mode: McpAppDisplayMode, reported: number): string {
  if (mode === 'pip') return `max(100%, ${reported}px)`
  // The height to start with. Apps that fill their frame report it back, and so keep it.
  return mode === 'inline' && reported === 0 ? '600px' : '100%'
}

/** The mode as reported to apps, whose library rejects `standalone`. */
export const toAppMode = (mode: McpAppDisplayMode): McpUiDisplayMode =>
  mode === 'standalone' ? 'fullscreen' : mode

export function findAvailableModes(mode: McpAppDisplayMode, declared: unknown): McpUiDisplayMode[] {
  if (mode === 'standalone') return [toAppMode(mode)]
  const effective = findEffectiveModes(declared)
  return effective.length > 0 ? effective : switchableModes
}

interface ModeRequest {
  active: McpAppDisplayMode
  /** Modes that the app has declared. */
  declared: unknown
  /** Whether the user has just clicked or typed in the app. */
  isActivated: boolean
  /** Whether the app has floated or covered the window before, and was put back. */
  isPutBack: boolean
}

/**
 * The mode that an app gets when it asks for one. Full screen needs a recent click in the app:
 * otherwise it could cover the window unasked and trick the user into clicking on what lies below.
 * So does floating once the app was put back, or it could cover a question again and again.
 */
export function answerModeRequest(
  wanted: McpUiDisplayMode,
  { active, declared, isActivated, isPutBack }: ModeRequest,
): McpUiDisplayMode {
  const isAvailable = findAvailableModes(active, declared).includes(wanted)
  const isAllowed = isActivated || wanted === 'inline' || (wanted === 'pip' && !isPutBack)
  return isAvailable && isAllowed ? wanted : toAppMode(active)
}
