import type { FormValues } from './schemaFields'

interface Draft {
  values: FormValues
  /** In milliseconds since the epoch. */
  sentAt?: number
}

/** An answer may get lost with its connection. Then the agent soon asks the same again. */
const askAgainMs = 60_000

/** By what a form asks. */
const drafts = new Map<string, Draft>()

/** What has been typed into forms, for when they leave the screen before the agent has the answer. */
export const formDrafts = {
  get(question: string): FormValues | undefined {
    const { values, sentAt = Number.POSITIVE_INFINITY } = drafts.get(question) ?? {}
    return Date.now() - sentAt < askAgainMs ? values : undefined
  },
  keep: (question: string, values: FormValues) => void drafts.set(question, { values }),
  noteSent(question: string) {
    const draft = drafts.get(question)
    if (draft) drafts.set(question, { ...draft, sentAt: Date.now() })
  },
}
