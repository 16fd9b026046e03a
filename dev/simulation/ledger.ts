import type { TurnStart } from './window'

/** What the simulation knows about a message, independently of the application. */
interface Entry {
  /** Name of the page in which the message was written. Only one page's queue has a fixed order. */
  readonly writer: string
  /** Unset for a message written on the home screen. */
  readonly chat?: string
  /** Text that the agent should read. */
  text: string
  /** Whether the user has asked for the message's next turn, so that any start of it is allowed. */
  isWanted: boolean
  /** Whether the application was closed since the user last asked for the message. */
  isOld: boolean
  /** Whether the user stopped the message before the agent had it. */
  isStopped: boolean
  /** Whether a turn was started with the message, even if it never reached the agent. */
  hasGoneOut: boolean
  /** Whether the user has removed or replaced the message. */
  isTakenBack: boolean
  /** Number of times that the agent answered the message, and that the user asked for an answer. */
  answers: number
  wishes: number
  /** Time of the user's last action on the message. */
  changedAt: number
  /** Excluded from the checks, because the application can't know what happened to it. */
  isExcused?: boolean
}

const pattern = /\bm(\d+)\b/g
export const numbersIn = (text: string) =>
  [...text.matchAll(pattern)].map(([, number]) => Number(number))

/** Records what the user wants for each message, and reports where the application deviates. */
export class Ledger {
  private readonly entries: Entry[] = []
  /** Descriptions of everything that went wrong. */
  readonly faults: string[] = []

  constructor(private readonly now: () => number) {}

  /** Notes a new message, and gives its text. The number in it identifies the message. */
  add(writer: string, write: (name: string) => string, chat?: string): string {
    const text = write(`m${this.entries.length + 1}`)
    const fresh = {
      isWanted: true,
      isOld: false,
      isStopped: false,
      hasGoneOut: false,
      isTakenBack: false,
    }
    this.entries.push({
      ...fresh,
      writer,
      chat,
      text,
      answers: 0,
      wishes: 1,
      changedAt: this.now(),
    })
    return text
  }

  private readonly find = (text: string) =>
    numbersIn(text).flatMap((number) => this.entries[number - 1] ?? [])

  private change(text: string, changes: Partial<Entry>) {
    for (const entry of this.find(text)) Object.assign(entry, changes, { changedAt: this.now() })
  }

  want = (text: string) => this.change(text, { isWanted: true, isOld: false, isStopped: false })
  /** The message may wait in the queue, and is sent automatically. */
  leave = (text: string) => this.change(text, { isWanted: false })
  correct = (text: string) => this.change(text, { isStopped: false, text })
  stop = (text: string) => this.change(text, { isStopped: true, isWanted: false })
  takeBack = (text: string) => this.change(text, { isTakenBack: true })
  /** For a message whose fate the application can't find out any more. */
  excuse = (text: string) => this.change(text, { isExcused: true })

  /** The user asks for another answer to a message. */
  repeat(text: string) {
    this.change(text, { isWanted: true, isOld: false, isStopped: false, isTakenBack: false })
    for (const entry of this.find(text)) entry.wishes += 1
  }

  /** The last window was closed. */
  noteEnd() {
    for (const entry of this.entries) Object.assign(entry, { isWanted: false, isOld: true })
  }

  /** After a power failure: excludes messages that changed after the last write to the disk. */
  forgetSince(time: number) {
    for (const entry of this.entries) entry.isExcused ||= entry.changedAt >= time
  }

  blame(fault: string) {
    this.faults.push(fault)
  }

  /** Number of `/clear` commands that the user has sent, and that the agent has executed. */
  clears = { wished: 0, done: 0 }

  noteAnswer = (text: string) => {
    if (text.startsWith('/clear')) {
      this.clears.done += 1
      if (this.clears.done > this.clears.wished) this.blame('a chat was cleared twice')
      // Another window can't find out any more whether the deleted messages had arrived.
      for (const entry of this.find(text)) entry.isExcused = true
      return
    }
    for (const entry of this.find(text)) {
      entry.answers += 1
      if (entry.answers > entry.wishes && !entry.isExcused) this.blame(`"${text}" was sent twice`)
    }
  }

  /** Checks a turn that has begun. If the user didn't ask for it, many situations forbid it. */
  noteTurn = (start: TurnStart) => {
    const { prompt, isSpoken, isQueueEdited, resume, failure, draft, waiting } = start
    const [entry] = this.find(prompt)
    const { isWanted = false, hasGoneOut = false } = entry ?? {}
    const isResume = resume !== 'idle'
    // The application stores an edit only when its turn begins. Resuming a turn edits its prompt.
    if (entry && (isWanted || isResume)) entry.changedAt = this.now()
    if (entry) Object.assign(entry, { isWanted: false, hasGoneOut: true })
    if (isWanted || entry?.isExcused) return
    const isContinuation = prompt.startsWith('（自动续跑 ')
    // The order of messages from closed windows and of repeated messages isn't checked.
    const isOvertaken = (other: Entry) =>
      entry?.writer === other.writer &&
      other.wishes === 1 &&
      this.entries.indexOf(other) < this.entries.indexOf(entry)
    const reasons = {
      'out of turn': !hasGoneOut && waiting.flatMap(this.find).some(isOvertaken),
      'into a spoken conversation': isSpoken,
      // Of several copies nobody knows which one was stopped.
      'though it was stopped': !!entry?.isStopped && entry.answers === 0 && entry.wishes === 1,
      'though the application was closed meanwhile': !!entry?.isOld && !isResume,
      'while the queue is corrected': isQueueEdited && !!entry && !hasGoneOut,
      'ahead of a turn that was cut off': isResume && !!entry && !hasGoneOut,
      'after a failure':
        entry?.wishes === 1 && !isResume && !!failure && failure !== 'Connection lost',
      'while the user writes': isContinuation && draft.trim() !== '',
    }
    for (const [reason, holds] of Object.entries(reasons))
      if (holds) this.blame(`"${prompt.slice(0, 40)}" went out ${reason}`)
  }

  /** Checks that each message ended up in exactly one place. */
  check(places: Record<string, string[]>) {
    const found = Object.entries(places).flatMap(([place, texts]) =>
      texts.flatMap((text) => numbersIn(text).map((number) => ({ number, place, text }))),
    )
    for (const [index, { isTakenBack, wishes, isExcused, text }] of this.entries.entries()) {
      if (isExcused) continue
      const copies = found.filter(({ number }) => number === index + 1)
      const here = copies.map(({ place }) => place)
      if (here.length === 0 && !isTakenBack) this.blame(`m${index + 1} is lost`)
      if (here.length > wishes) this.blame(`m${index + 1} is in ${here.join(' and ')}`)
      for (const copy of copies)
        if (wishes === 1 && copy.text !== text) this.blame(`"${text}" has become "${copy.text}"`)
    }
  }

  /** Checks the home screen's queue, which takes over messages only from chats that aren't listed. */
  checkHome(texts: readonly string[], listedChats: readonly string[]) {
    for (const { chat, text } of texts.flatMap(this.find))
      if (chat && listedChats.includes(chat))
        this.blame(`"${text}" has moved from ${chat} to the home screen`)
  }

  get count() {
    return this.entries.length
  }
}
