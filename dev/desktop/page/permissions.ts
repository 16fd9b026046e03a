import type { HostChannel } from './hostChannel'
import type { MediaType, Permission } from './messages'

/** Makes the page's APIs ask the session's permission handlers: Chromium grants everything. */
export function guardPermissions(host: HostChannel): void {
  const demand = async (permission: Permission, mediaTypes?: MediaType[]) => {
    if (await host.request({ type: 'permission', permission, mediaTypes })) return
    throw new DOMException('Permission denied', 'NotAllowedError')
  }

  const { mediaDevices, clipboard, geolocation, permissions } = navigator
  if (permissions) {
    const query = permissions.query.bind(permissions)
    // The host uses other names for some permissions.
    const names: Record<string, { permission: string; mediaType?: MediaType }> = {
      microphone: { permission: 'media', mediaType: 'audio' },
      camera: { permission: 'media', mediaType: 'video' },
      'clipboard-write': { permission: 'clipboard-sanitized-write' },
    }
    permissions.query = async (asked) => {
      const status = await query(asked)
      const check = names[asked.name] ?? { permission: asked.name }
      const isGranted = await host.request({ type: 'permission-check', ...check })
      const value = isGranted ? 'granted' : 'denied'
      return Object.defineProperty(status, 'state', { value })
    }
  }
  if (mediaDevices) {
    const getUserMedia = mediaDevices.getUserMedia.bind(mediaDevices)
    mediaDevices.getUserMedia = async (constraints = {}) => {
      const kinds: MediaType[] = ['audio', 'video']
      await demand(
        'media',
        kinds.filter((kind) => constraints[kind]),
      )
      return getUserMedia(constraints)
    }
  }
  if (clipboard) {
    const { read, readText, write, writeText } = clipboard
    const guard =
      <Args extends unknown[], Result>(
        permission: Permission,
        call: (this: Clipboard, ...args: Args) => Promise<Result>,
      ) =>
      async (...args: Args) => {
        await demand(permission)
        return call.apply(clipboard, args)
      }
    clipboard.read = guard('clipboard-read', read)
    clipboard.readText = guard('clipboard-read', readText)
    clipboard.write = guard('clipboard-sanitized-write', write)
    clipboard.writeText = guard('clipboard-sanitized-write', writeText)
  }
  if (geolocation) {
    const getCurrentPosition = geolocation.getCurrentPosition.bind(geolocation)
    geolocation.getCurrentPosition = (found, failed, options) => {
      demand('geolocation').then(
        () => getCurrentPosition(found, failed, options),
        ({ message }) =>
          failed?.({ code: 1, message, PERMISSION_DENIED: 1, POSITION_UNAVAILABLE: 2, TIMEOUT: 3 }),
      )
    }
  }
}
