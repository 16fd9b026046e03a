// Widths in pixels.

export const usualSidebarWidth = 240
export const minSidebarWidth = 160
export const maxSidebarWidth = 400
/** The sidebar closes when the window becomes narrower than this. */
export const narrowWindow = 700

export const limitSidebarWidth = (width: number): number =>
  Math.min(maxSidebarWidth, Math.max(minSidebarWidth, Math.round(width)))
