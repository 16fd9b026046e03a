/** There the system's own screen sharing dialog decides what applications see. */
export const isWaylandSession = ({ XDG_SESSION_TYPE, WAYLAND_DISPLAY } = process.env): boolean =>
  process.platform === 'linux' && (XDG_SESSION_TYPE === 'wayland' || Boolean(WAYLAND_DISPLAY))
