import type { IntlShape } from 'react-intl'
import type { ColabConversation, ColabMessage } from '../core/aqo/conversations'
import type { ColabLead } from '../core/aqo/leads'
import { aboutGroup } from '../core/chat/automaticPrompts'
import {
  joinLines,
  ownWords,
  type PromptText,
  quoteLine,
  quoteLines,
} from '../core/consent/promptText'
import type { ColabAssignment } from './client/records'
import { quoteTextOf } from './list/messageFacts'
import { nameOf } from './members/members'
import { formatColabTime } from './time/formatColabTime'

const taskStates: Partial<Record<string, PromptText>> = {
  doing: ownWords` · 进行中`,
  todo: ownWords` · 待办`,
}
const mostTasks = 3

type Task = Pick<ColabAssignment, 'assignee' | 'task_status' | 'content'>

interface Known {
  active: Pick<ColabConversation, 'name' | 'lead_id'> | null
  lead: Pick<ColabLead, 'customer'> | null
  follows: readonly Task[]
  members: Parameters<typeof nameOf>[1]
}

function describeTask({ assignee, task_status, content }: Task): PromptText {
  const state = taskStates[task_status] ?? ownWords``
  return ownWords`- ${quoteLine(assignee || '未指派')}${state}：${quoteLines(content)}`
}

/** Draft of a question to the agent, with what it has to know about the group and the message. */
export function describeForAgent(
  { active, lead, follows, members }: Known,
  message: ColabMessage | undefined,
  intl: IntlShape,
): PromptText {
  const lines = [aboutGroup.deal]
  if (active) lines.push(ownWords`商机：${quoteLine(active.name)}（${quoteLine(active.lead_id)}）`)
  if (lead?.customer) lines.push(ownWords`客户：${quoteLine(lead.customer)}`)
  if (follows.length > 0)
    lines.push(ownWords`最近交办：`, ...follows.slice(0, mostTasks).map(describeTask))
  if (message) {
    const { sender_uid, created_at } = message
    const name = quoteLine(nameOf(sender_uid, members))
    const time = quoteLine(formatColabTime(created_at, Date.now(), intl))
    lines.push(
      ownWords``,
      ownWords`${aboutGroup.message}${name} ${time}：`,
      ownWords`「${quoteLines(quoteTextOf(message, intl))}」`,
    )
  }
  return joinLines([...lines, ownWords``, ownWords`（我的问题：）`])
}
