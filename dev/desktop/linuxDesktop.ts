/** Which Linux desktop the stand-in simulates: the one that the environment names. */

export const isWayland = ({ XDG_SESSION_TYPE, WAYLAND_DISPLAY } = process.env): boolean =>
  process.platform === 'linux' && (XDG_SESSION_TYPE === 'wayland' || Boolean(WAYLAND_DISPLAY))

export const isGnome = ({ XDG_CURRENT_DESKTOP = '' } = process.env): boolean =>
  process.platform === 'linux' && XDG_CURRENT_DESKTOP.split(':').includes('GNOME')
