/*
 * Posts questions for the agent into project groups and lets it fetch and answer them. `ask`
 * writes a group message through `say` and queues it; `im_qem_claim` takes queued entries and
 * marks them, and `im_qem_answer` finds one by id and posts the reply to the same group.
 */
import type { Group, Message } from './samples'

type Arguments = Record<string, unknown>

interface Question {
  id: string
  group: Group
  message: Message
  isHandedOut: boolean
}

/** What is asked in project groups of the agents that keep watch for their users. */
export function createGroupQuestions(say: (group: Group, name: string, text: string) => Message) {
  const questions: Question[] = []

  return {
    ask(group: Group, text: string) {
      const message = say(group, 'Ada Brandt', `@QEM-VORRA ${text}`)
      // Answered entries stay in the list, so its length gives a fresh number: `ask-1`, then
      // `ask-2`.
      const id = `ask-${questions.length + 1}`
      questions.push({ id, group, message, isHandedOut: false })
      return { id }
    },
    tools: {
      im_qem_claim: ({ limit }: Arguments) => {
        const claimed = questions
          .filter(({ isHandedOut }) => !isHandedOut)
          .slice(0, Number(limit ?? 1))
        // `filter` copies the list but not its entries, so the mark reaches the queue and the next
        // claim skips them.
        for (const question of claimed) question.isHandedOut = true
        return {
          asks: claimed.map(({ id, group, message }) => ({
            id,
            conv_id: group.id,
            ask_seq: message.seq,
            ask_body: message.body,
            created_at: message.created_at,
            context: group.messages.map(({ seq, sender_name, sender_kind, body }) => {
              return { seq, who: sender_name, kind: sender_kind, body }
            }),
          })),
        }
      },
      im_qem_answer: ({ id, answer }: Arguments) => {
        const question = questions.find((question) => question.id === id)
        if (!question) throw new Error(`Nobody has asked the question "${id}"`)
        say(question.group, 'QEM-VORRA', String(answer))
      },
    },
  }
}
