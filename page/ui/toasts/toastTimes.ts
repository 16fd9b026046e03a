/**
 * How long toasts stay, in milliseconds. Errors with a text to copy stay until the user closes them.
 */
export const toastTimes = { success: 3000, error: 5000, extensionsLoaded: 5000 }
