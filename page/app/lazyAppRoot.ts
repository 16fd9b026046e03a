import { lazy } from 'react'

// Loads in parallel with the message catalogue.
const appRoot = import('./AppRoot')

/**
 * Stands apart from `main.tsx`, because a development start runs files with components again when
 * they change. That would start a second application in the open window.
 */
export const LazyAppRoot = lazy(() => appRoot)
