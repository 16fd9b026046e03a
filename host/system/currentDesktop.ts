/**
 * Names of the Linux desktop, such as "ubuntu:GNOME". On Ubuntu the runtime calls itself a program of
 * another desktop, for its tray icon, and keeps the real value in a variable of its own.
 */
export function currentDesktop(
  env: Record<string, string | undefined> = process.env,
): string | undefined {
  const { XDG_CURRENT_DESKTOP, ORIGINAL_XDG_CURRENT_DESKTOP } = env
  return XDG_CURRENT_DESKTOP && (ORIGINAL_XDG_CURRENT_DESKTOP || XDG_CURRENT_DESKTOP)
}
