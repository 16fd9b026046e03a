import { repeat } from '../../core/repeat'

interface Options {
  pauseMs: number
  /** What nobody sees can wait. */
  skipsHidden?: boolean
  /** Of the first load only: those after it keep what there is when they fail. */
  onFailure?: (error: unknown) => void
  /** The first load has ended, either way. */
  onReady?: () => void
}

/** Loads at once, and then again and again until the answered function is called. */
export function keepFresh(load: () => Promise<unknown>, options: Options): () => void {
  const { pauseMs, skipsHidden, onFailure, onReady } = options
  let isFirst = true
  return repeat(async (signal) => {
    if (isFirst || !skipsHidden || !document.hidden) {
      const failure = await load().then(
        () => undefined,
        (error: unknown) => ({ error }),
      )
      if (isFirst && !signal.aborted) {
        if (failure) onFailure?.(failure.error)
        onReady?.()
      }
      isFirst = false
    }
    return pauseMs
  })
}
