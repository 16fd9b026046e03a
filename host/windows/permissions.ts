import { type MediaAccessPermissionRequest, systemPreferences } from 'electron'
import { log } from '../log'
import { windowSession } from './browsingSessions'
import { isApplicationPage } from './entryPage'

/** Permissions of the application's own page. The network ones are for reaching its backend. */
const pagePermissions = new Set([
  'clipboard-sanitized-write',
  'geolocation',
  'local-network',
  'local-network-access',
  'loopback-network',
])

/** Permissions that MCP apps may use, besides camera and microphone. */
const mcpAppPermissions = new Set(['clipboard-sanitized-write', 'geolocation'])

export function isPermitted(
  permission: string,
  { isMainFrame, requestingUrl, mediaTypes = [] }: Partial<MediaAccessPermissionRequest>,
  entry?: string,
): boolean {
  if (!requestingUrl) return false
  if (isMainFrame) {
    if (!isApplicationPage(requestingUrl, entry)) return false
    const isMicrophone = permission === 'media' && !mediaTypes.includes('video')
    return isMicrophone || pagePermissions.has(permission)
  }
  return (
    isMcpAppFrame(requestingUrl) && (permission === 'media' || mcpAppPermissions.has(permission))
  )
}

/** Whether the frame comes from the sandbox for MCP apps. */
function isMcpAppFrame(address: string): boolean {
  if (!URL.canParse(address)) return false
  const { hostname, pathname } = new URL(address)
  const isThisComputer = hostname === '127.0.0.1' || hostname.endsWith('.localhost')
  return isThisComputer && ['/mcp-app-proxy', '/mcp-app-guest'].includes(pathname)
}

/**
 * Decides on a page's request. The runtime doesn't ask macOS for the microphone or camera by itself,
 * and the page would record silence.
 */
export async function grantRequest(
  permission: string,
  details: Partial<MediaAccessPermissionRequest>,
  entry?: string,
): Promise<boolean> {
  if (!isPermitted(permission, details, entry)) return false
  if (permission !== 'media' || process.platform !== 'darwin') return true
  for (const type of details.mediaTypes ?? []) {
    const device = type === 'video' ? 'camera' : 'microphone'
    if (!(await systemPreferences.askForMediaAccess(device))) return false
  }
  return true
}

export function installPermissionHandler(): void {
  const session = windowSession()
  session.setPermissionRequestHandler(async (_contents, permission, decide, details) => {
    log.info('Permission requested:', permission)
    decide(await grantRequest(permission, details))
  })
  // Some features only check permissions. Without this handler every check would be granted.
  session.setPermissionCheckHandler((_contents, permission, _origin, { mediaType, ...frame }) =>
    isPermitted(permission, { ...frame, mediaTypes: mediaType === 'video' ? ['video'] : [] }),
  )
}
