/** Position while the user steps through earlier prompts. */
interface HistoryPosition {
  /** 0 for the newest prompt, -1 for the user's own draft. */
  index: number
  /** Whether `index` counts in the prompts of all chats, which follow the chat's own. */
  isGlobal: boolean
  draft: string
}

export const atWrittenText: HistoryPosition = { index: -1, isGlobal: false, draft: '' }

interface Prompts {
  /** Both lists start with the newest prompt. */
  own: readonly string[]
  all: readonly string[]
}

/** Returns the next position and its text; undefined when there is no further prompt. */
export function navigateHistory(
  position: HistoryPosition,
  direction: 'older' | 'newer',
  text: string,
  { own, all }: Prompts,
): { position: HistoryPosition; text: string } | undefined {
  const isStart = position.index === -1
  const from = isStart ? { index: -1, isGlobal: own.length === 0, draft: text } : position
  const prompts = from.isGlobal ? all : own
  const step = (change: Partial<HistoryPosition>) => {
    const next = { ...from, ...change }
    const found = (next.isGlobal ? all : own)[next.index]
    return { position: next, text: next.index === -1 ? next.draft : (found ?? '') }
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
