/*
 * Builds three tasks and a note for a deal, with dates relative to the current time, and tells
 * where the deal stands in the sequence of stages. The first member gets the first task, the
 * second member the others.
 */
import type { Lead } from '../samples'
import { toLocalTime } from './groups'

const stages = ['New', 'Offer', 'Trial', 'Contract', 'Delivery', 'Closed']
const inChinese: Record<string, string> = {
  新建: 'New',
  方案: 'Offer',
  签约: 'Contract',
}

const days = (count: number) => toLocalTime(Date.now() + count * 86_400_000)

/** Lists the tasks of a deal with their progress. */
export function listFollowUps(
  lead: Lead | undefined,
  members: readonly { uid: string; name: string }[],
) {
  if (!lead) return { follows: [] }
  // With a single member, that member gets all tasks.
  const [first, second = first] = members
  // Counts from 1, so it is also the index of the next stage: 'Offer' gives 2, and `stages[2]` is
  // 'Trial'. 'Closed' gives 6, where the list has ended, so the next label is empty.
  const order = stages.indexOf(inChinese[lead.stage] ?? lead.stage) + 1
  const tasks = [
    { content: `@${first?.uid} #Visit Agree on a date with ${lead.contact}`, due: 1, who: first },
    { content: `Send ${lead.customer} the new figures`, due: -2, who: second, status: 'doing' },
    { content: `Ask for feedback: ${lead.need}`, due: -9, who: second, status: 'done' },
  ]
  return {
    stage_meta: {
      order,
      total: stages.length,
      label: lead.stage,
      next_label: stages[order] ?? '',
    },
    follows: [
      ...tasks.map(({ content, due, who, status = 'todo' }, index) => ({
        id: `${lead.id}-follow-${index + 1}`,
        content,
        assignee: who?.name ?? '',
        assignee_id: who?.uid ?? '',
        task_status: status,
        due_at: days(due),
        next_at: '',
        created_at: days(-4 - index),
      })),
      { id: `${lead.id}-note`, content: 'A call without a task', created_at: days(-8) },
    ],
  }
}
