import { Refusal } from '../refusal'
import type { User } from '../users'
import { agentId, type Group, type Message, say, toMember } from './groups'
import type { Tool } from './teamChat'

interface Question {
  id: string
  group: Group
  message: Message
  /** The user whose agent should answer. Without one, any agent may. */
  user?: User
  isHandedOut: boolean
}

/** Questions from project groups to the users' agents, and the tools for answering them. */
export function createQuestions() {
  const questions: Question[] = []

  const tools: Record<string, Tool> = {
    im_qem_claim: ({ limit }, claimant) => {
      const claimed = questions
        .filter(({ isHandedOut, user = claimant }) => !isHandedOut && user === claimant)
        .slice(0, Number(limit ?? 1))
      for (const question of claimed) question.isHandedOut = true
      return {
        asks: claimed.map(({ id, group, message }) => ({
          id,
          conv_id: group.id,
          ask_seq: message.seq,
          ask_body: message.body,
          created_at: message.created_at,
          context: group.messages.slice(-20).map(({ seq, sender_name, sender_kind, body }) => {
            return { seq, who: sender_name, kind: sender_kind, body }
          }),
        })),
      }
    },
    im_qem_answer: ({ id, answer }) => {
      const question = questions.find((question) => question.id === id)
      if (!question) throw new Refusal(404, 'not_found', `Nobody has asked the question "${id}"`)
      const agent = toMember(agentId, agentId)
      say(question.group, agent, { sender_kind: 'bot', body: String(answer) })
    },
  }

  return {
    tools,
    /** Queues the message as a question if it mentions the agent. */
    addIfMentioned(group: Group, message: Message, user?: User) {
      if (!message.mentions.split(',').includes(agentId)) return
      const id = `ask-${questions.length + 1}`
      questions.push({ id, group, message, user, isHandedOut: false })
    },
  }
}
