/** On Wayland, the desktop's own dialog decides which screen content applications may capture. */
export const isWaylandSession = ({ XDG_SESSION_TYPE, WAYLAND_DISPLAY } = process.env): boolean =>
  process.platform === 'linux' && (XDG_SESSION_TYPE === 'wayland' || Boolean(WAYLAND_DISPLAY))
