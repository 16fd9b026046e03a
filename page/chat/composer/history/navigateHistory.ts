/** Where somebody is who walks through earlier prompts. */
interface HistoryPosition {
  /** From the newest prompt on; -1 at the text that was being written. */
  index: number
  /** In the prompts of all chats, which follow after the chat's own. */
  isGlobal: boolean
  written: string
}

export const atWrittenText: HistoryPosition = { index: -1, isGlobal: false, written: '' }

interface Prompts {
  /** Both begin with the newest. */
  own: readonly string[]
  all: readonly string[]
}

/** Nothing when there is no further prompt. */
export function navigateHistory(
  position: HistoryPosition,
  direction: 'older' | 'newer',
  text: string,
  { own, all }: Prompts,
): { position: HistoryPosition; text: string } | undefined {
  const isStart = position.index === -1
  const from = isStart ? { index: -1, isGlobal: own.length === 0, written: text } : position
  const prompts = from.isGlobal ? all : own
  const step = (change: Partial<HistoryPosition>) => {
    const next = { ...from, ...change }
    const found = (next.isGlobal ? all : own)[next.index]
    return { position: next, text: next.index === -1 ? next.written : (found ?? '') }
  }

  if (direction === 'older') {
    if (from.index + 1 < prompts.length) return step({ index: from.index + 1 })
    return !from.isGlobal && all.length > 0 ? step({ index: 0, isGlobal: true }) : undefined
  }
  if (isStart) return undefined
  if (from.index > 0) return step({ index: from.index - 1 })
  return from.isGlobal && own.length > 0
    ? step({ index: own.length - 1, isGlobal: false })
    : step({ index: -1 })
}
