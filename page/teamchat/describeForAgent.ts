import type { IntlShape } from 'react-intl'
import type { ColabMessage } from '../core/aqo/conversations'
import { quoteLines } from '../core/chat/quoteLines'
import { closeGaps } from '../core/consent/revealText'
import type { Colab } from './client/useColab'
import { quoteTextOf } from './list/messageFacts'
import { nameOf } from './members/members'
import { formatColabTime } from './time/formatColabTime'

const taskStates: Partial<Record<string, string>> = { doing: ' · 进行中', todo: ' · 待办' }
const mostTasks = 3

type Known = Pick<Colab, 'active' | 'lead' | 'follows' | 'members'>

/** Draft of a question to the agent, with what it has to know about the group and the message. */
export function describeForAgent(
  { active, lead, follows, members }: Known,
  message: ColabMessage | undefined,
  intl: IntlShape,
): string {
  const tasks = follows
    .slice(0, mostTasks)
    .map(
      ({ assignee, task_status, content }) =>
        `- ${assignee || '未指派'}${taskStates[task_status] ?? ''}：${quoteLines(content)}`,
    )
  const lines = [
    '【协作群上下文】',
    active && `商机：${active.name}（${active.lead_id}）`,
    lead?.customer && `客户：${lead.customer}`,
    tasks.length > 0 && ['最近交办：', ...tasks].join('\n'),
  ].filter(Boolean)
  if (message) {
    const { sender_uid, created_at } = message
    const time = formatColabTime(created_at, Date.now(), intl)
    lines.push(
      '',
      `这条群消息 —— ${nameOf(sender_uid, members)} ${time}：`,
      `「${quoteLines(closeGaps(quoteTextOf(message, intl)))}」`,
    )
  }
  return [...lines, '', '（我的问题：）'].join('\n')
}
