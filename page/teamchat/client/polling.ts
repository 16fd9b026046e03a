import { repeat } from '../../core/repeat'

/** Milliseconds between two loads. */
const pauses = { conversations: 5000, messages: 5000, members: 8000, followUps: 10_000 }

interface Options {
  /** Skips loads while the window is hidden. */
  skipsHidden?: boolean
  /** Called when the first load fails. Later failures are ignored, and the old data stays. */
  onFailure?: (error: unknown) => void
  /** Called when the first load has succeeded or failed. */
  onReady?: () => void
}

/** Loads at once, then again after each pause, until the returned function is called. */
export function poll(
  subject: keyof typeof pauses,
  load: () => Promise<unknown>,
  options: Options,
): () => void {
  const { skipsHidden, onFailure, onReady } = options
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
    return pauses[subject]
  })
}
