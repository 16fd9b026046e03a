/** z-index values that all screens share. Dialogs (40 and 50) and menus (50) lie below them. */
export const zIndexLayers = {
  HEADER: 100,
  TOOLTIP: 200,
  POPOVER: 9999,
  OVERLAY: 10000,
  DROPDOWN_ABOVE_OVERLAY: 10001,
} as const
