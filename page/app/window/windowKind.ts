const ownWindows = { launcher: '/launcher', calendar: '/collab-calendar', app: '/standalone-app' }

type WindowKind = 'chat' | keyof typeof ownWindows

/** The route that a window opens with tells what it is for; the three others never leave theirs. */
export function findWindowKind(hash = window.location.hash): WindowKind {
  const entries = Object.entries(ownWindows) as [keyof typeof ownWindows, string][]
  return entries.find(([, route]) => hash.startsWith(`#${route}`))?.[0] ?? 'chat'
}

/** The quick launcher and the calendar do without one. */
export const needsBackend = (kind: WindowKind) => kind === 'chat' || kind === 'app'
