import type { TurnStart } from './window'

/** What is known of a message beside what the application knows. */
interface Entry {
  /** The window that it was written in. */
  readonly writer: string
  /** The user has just asked for it to go out. */
  isWanted: boolean
  /** It was stopped before the agent had it. */
  isStopped: boolean
  /** A turn has begun with it before, perhaps without reaching the agent. */
  hasGoneOut: boolean
  /** The user has taken it back: removed it, or put another one in its place. */
  isTakenBack: boolean
  /** How often the agent went to work on it, and how often the user has asked for that. */
  answers: number
  wishes: number
  /** Written before the conversation was there, so that a crash leaves more doubts than usual. */
  isVague: boolean
  /** When the user has last changed something about it. */
  changedAt: number
  /** Nobody can know any more what became of it, such as after the power has failed. */
  isExcused?: boolean
}

const pattern = /\bm(\d+)\b/g
export const numbersIn = (text: string) =>
  [...text.matchAll(pattern)].map(([, number]) => Number(number))

/** Notes what the user wants, and compares it with what goes out. */
export class Ledger {
  private readonly entries: Entry[] = []
  /** What went wrong, and when. */
  readonly faults: string[] = []

  constructor(private readonly now: () => number) {}

  add(writer: string, isVague = false): number {
    const fresh = {
      isVague,
      isWanted: true,
      isStopped: false,
      hasGoneOut: false,
      isTakenBack: false,
    }
    return this.entries.push({ ...fresh, writer, answers: 0, wishes: 1, changedAt: this.now() })
  }

  private readonly find = (text: string) =>
    numbersIn(text).flatMap((number) => this.entries[number - 1] ?? [])

  private change(text: string, changes: Partial<Entry>) {
    for (const entry of this.find(text)) Object.assign(entry, changes, { changedAt: this.now() })
  }

  want = (text: string) => this.change(text, { isWanted: true, isStopped: false })
  /** From now on the message waits for its turn. */
  leave = (text: string) => this.change(text, { isWanted: false })
  correct = (text: string) => this.change(text, { isStopped: false })
  stop = (text: string) => this.change(text, { isStopped: true, isWanted: false })
  takeBack = (text: string) => this.change(text, { isTakenBack: true })

  /** The user wants another answer to a message. */
  repeat(text: string) {
    this.change(text, { isWanted: true, isStopped: false, isTakenBack: false })
    for (const entry of this.find(text)) entry.wishes += 1
  }

  /** The power fails, and the disk has only what happened before a certain time. */
  forgetSince(time: number) {
    for (const entry of this.entries) entry.isExcused ||= entry.isVague || entry.changedAt >= time
  }

  private blame(fault: string) {
    this.faults.push(fault)
  }

  /** The user is rewriting the conversation, which takes a turn of its own. */
  isRewriting = false

  /** How often the user has cleared a conversation, and how often the agent has done it. */
  clears = { wished: 0, done: 0 }

  noteAnswer = (text: string) => {
    if (text.startsWith('/clear')) {
      this.clears.done += 1
      if (this.clears.done > this.clears.wished) this.blame('a chat was cleared twice')
      // Another window may have been about to see whether they had arrived.
      for (const entry of this.find(text)) entry.isExcused = true
      return
    }
    for (const entry of this.find(text)) {
      entry.answers += 1
      if (entry.answers > entry.wishes && !entry.isExcused) this.blame(`"${text}" was sent twice`)
    }
  }

  /** A turn begins. Without the user's doing there are many reasons against it. */
  noteTurn = (start: TurnStart) => {
    const { prompt, isSpoken, isQueueEdited, resume, failure, draft, waiting } = start
    if (this.isRewriting) return
    const [entry] = this.find(prompt)
    const { isWanted = false, hasGoneOut = false } = entry ?? {}
    if (entry) Object.assign(entry, { isWanted: false, hasGoneOut: true })
    if (isWanted || entry?.isExcused) return
    const isResume = resume !== 'idle'
    const isContinuation = prompt.startsWith('（自动续跑 ')
    // Not what closed windows have left, nor what is sent again.
    const isOvertaken = (other: Entry) =>
      entry?.writer === other.writer &&
      other.wishes === 1 &&
      this.entries.indexOf(other) < this.entries.indexOf(entry)
    const reasons = {
      'out of turn': !hasGoneOut && waiting.flatMap(this.find).some(isOvertaken),
      'into a spoken conversation': isSpoken,
      'though it was stopped': !!entry?.isStopped && entry.answers === 0,
      'while the queue is corrected': isQueueEdited && !!entry && !hasGoneOut,
      'ahead of a turn that was cut off': isResume && !!entry && !hasGoneOut,
      'after a failure': !!entry && !isResume && !!failure && failure !== 'Connection lost',
      'while the user writes': isContinuation && draft.trim() !== '',
    }
    for (const [reason, holds] of Object.entries(reasons))
      if (holds) this.blame(`"${prompt.slice(0, 40)}" went out ${reason}`)
  }

  /** In the end each message is in one place. */
  check(places: Record<string, string[]>) {
    const found = Object.entries(places).flatMap(([place, texts]) =>
      texts.flatMap(numbersIn).map((number) => ({ number, place })),
    )
    for (const [index, { isTakenBack, wishes, isExcused }] of this.entries.entries()) {
      if (isExcused) continue
      const here = found.filter(({ number }) => number === index + 1).map(({ place }) => place)
      if (here.length === 0 && !isTakenBack) this.blame(`m${index + 1} is lost`)
      if (here.length > wishes) this.blame(`m${index + 1} is in ${here.join(' and ')}`)
    }
  }

  note = (fault: string) => this.blame(fault)
  get count() {
    return this.entries.length
  }
}
