import { subscribeAcpReconnecting } from '../../core/acp/connection'
import type { FormValues } from './schemaFields'

interface Draft {
  values: FormValues
  /** Milliseconds since the epoch. */
  sentAt?: number
}

/**
 * Time for which a sent form can be restored. The agent repeats its question soon if the answer was
 * lost with the connection.
 */
const askAgainMs = 60_000

/** Drafts by the question of their form. */
const drafts = new Map<string, Draft>()

let connectionLostAt = Number.NEGATIVE_INFINITY
subscribeAcpReconnecting((isReconnecting) => {
  if (isReconnecting) connectionLostAt = Date.now()
})

/** Keeps the input of forms that disappear before the agent has received the answer. */
export const formDrafts = {
  get(question: string): FormValues | undefined {
    const { values, sentAt } = drafts.get(question) ?? {}
    if (sentAt === undefined) return values
    const isAnswerLost = connectionLostAt >= sentAt && Date.now() - sentAt < askAgainMs
    return isAnswerLost ? values : undefined
  },
  keep: (question: string, values: FormValues) => void drafts.set(question, { values }),
  noteSent(question: string) {
    const draft = drafts.get(question)
    if (draft) drafts.set(question, { ...draft, sentAt: Date.now() })
  },
}
