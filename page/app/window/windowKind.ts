const ownWindows = { launcher: '/launcher', calendar: '/collab-calendar', app: '/standalone-app' }

type WindowKind = 'chat' | keyof typeof ownWindows

/** Derives the kind of window from its first route. Only chat windows change their route later. */
export function findWindowKind(): WindowKind {
  const entries = Object.entries(ownWindows) as [keyof typeof ownWindows, string][]
  return entries.find(([, route]) => location.hash.startsWith(`#${route}`))?.[0] ?? 'chat'
}

/** The quick launcher and the calendar work without a backend. */
export const needsBackend = (kind: WindowKind) => kind === 'chat' || kind === 'app'
