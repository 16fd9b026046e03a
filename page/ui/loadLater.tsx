import { type ComponentType, createElement, lazy, type ReactNode, Suspense } from 'react'

const loads: (() => Promise<unknown>)[] = []

/**
 * For a component that the first screen does without, such as a dialog. Its code comes when the
 * component is first shown, or with `loadWhenIdle` before that. The placeholder keeps its room.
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

/** Loads all that was left for later, so that no first click has to wait for it. */
export function loadWhenIdle() {
  const idle = requestIdleCallback(() => {
    // What fails here is tried again, and reported, when it is shown.
    for (const load of loads) load().catch(() => {})
  })
  return () => cancelIdleCallback(idle)
}
