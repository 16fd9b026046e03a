import { type ComponentType, createElement, lazy, type ReactNode, Suspense } from 'react'

const loads: (() => Promise<unknown>)[] = []

/**
 * Wraps a component that the first screen doesn't need, such as a dialog. Its code loads when it is
 * first shown, or earlier through `loadWhenIdle`. Until then the placeholder is shown.
 */
export function loadLater<Props extends object>(
  load: () => Promise<ComponentType<Props>>,
  placeholder?: (props: Props) => ReactNode,
) {
  loads.push(load)
  const Loaded = lazy(async () => ({ default: await load() }))
  return (props: Props) => (
    <Suspense fallback={placeholder?.(props)}>{createElement<Props>(Loaded, props)}</Suspense>
  )
}

/** Loads all components wrapped by `loadLater`, so that the first click doesn't have to wait. */
export function loadWhenIdle() {
  const idle = requestIdleCallback(() => {
    // Ignores failures: showing the component loads it again and reports the error.
    for (const load of loads) load().catch(() => {})
  })
  return () => cancelIdleCallback(idle)
}
