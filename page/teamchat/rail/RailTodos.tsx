/*
 * Draws a deal's follow-up tasks: a heading with links into AQO, then a skeleton, an empty note or
 * one row for each assignment. `RailTodos` counts the finished tasks, looks up assignee names and
 * builds the links, so a row gets these ready made. The row shortens the task text with
 * `parseTaskContent`, rates its date with `dueLabel`, and turns status and tone into classes
 * through two lookup tables.
 */
import { ExternalLink } from 'lucide-react'
import { useIntl } from 'react-intl'
import { cn } from '../../ui/cn'
import type { ColabAssignment, ColabMember } from '../client/records'
import { openAqoPage } from '../openAqoPage'
import { RailLinesSkeleton } from '../skeletons/skeletons'
import { dueLabel } from './dueLabel'
import { colabRailMessages as messages } from './messages'
import { parseTaskContent } from './parseTaskContent'
import { RailSection } from './RailSection'

interface Props {
  follows: readonly ColabAssignment[]
  members: readonly ColabMember[]
  leadId: string
  /**
   * Matters only while `follows` is empty, where it picks the skeleton over the empty note; during
   * a reload the rows already there stay.
   */
  loading: boolean
}

/** Follow-up tasks of the deal, each with its assignee and due date. */
export function RailTodos({ follows, members, leadId, loading }: Props) {
  const { formatMessage } = useIntl()
  // Counts only the exact status `done`, so a task with an unknown status adds to the total but
  // not to this number.
  const done = follows.filter(({ task_status }) => task_status === 'done').length
  // Encoded once for both links that carry it; a raw `&` or `#` in the id would cut the parameter
  // short.
  const lead = encodeURIComponent(leadId)
  const link = 'cursor-pointer rounded-sm text-text-info text-xs hover:underline'
  return (
    <RailSection
      title={formatMessage(messages.todos)}
      extra={
        <button
          type="button"
          lang="zh"
          onClick={() =>
            openAqoPage(`/partner/workbench?v=dispatch&dv=out&lead=${lead}&dlg=dispatch`)
          }
          className={link}
        >
          继续交办
        </button>
      }
      countNode={
        follows.length > 0 && (
          <button
            type="button"
            data-testid="rail-todos-done"
            title={formatMessage(messages.todosDoneTip)}
            onClick={() => openAqoPage('/partner/workbench?v=dispatch&dv=mine')}
            className="cursor-pointer rounded-sm hover:text-text-primary hover:underline"
          >
            {formatMessage(messages.todosDoneCount, { done, total: follows.length })}
          </button>
        )
      }
    >
      {follows.length === 0 &&
        (loading ? (
          <RailLinesSkeleton lines={2} />
        ) : (
          <p className="text-text-quiet text-xs">{formatMessage(messages.noTodos)}</p>
        ))}
      {follows.length > 0 && (
        <ul className="thin-scrollbar max-h-80 space-y-1.5 overflow-y-auto">
          {follows.map((follow, index) => (
            <TodoRow
              key={follow.id || index}
              follow={follow}
              assignee={
                members.find(({ uid }) => uid === follow.assignee_id)?.name || follow.assignee
              }
              onOpen={() => openAqoPage(`/worksheet?tab=dispatch&view=out&lead=${lead}`)}
            />
          ))}
        </ul>
      )}
    </RailSection>
  )
}

const statuses = {
  done: {
    message: messages.taskDone,
    stripe: 'bg-background-success',
    dot: 'bg-background-success',
  },
  doing: {
    message: messages.taskDoing,
    stripe: 'bg-background-info',
    dot: 'bg-background-info ring-2 ring-background-info/25',
  },
  todo: {
    message: messages.taskTodo,
    stripe: 'bg-border-tertiary',
    dot: 'border border-border-tertiary',
  },
}

/**
 * Keyed by the tone that `dueLabel` returns, so a new tone there needs an entry here.
 */
const tones = {
  danger: 'rounded-sm bg-background-danger/15 px-1 text-text-danger',
  warn: 'rounded-sm bg-orange-500/15 px-1 text-orange-800 dark:text-orange-300',
  muted: 'text-text-quiet',
}

interface RowProps {
  follow: ColabAssignment
  /**
   * The name from the member list if the id is found there, otherwise the text that the assignment
   * carries; when both are empty, the row drops the dot along with the name.
   */
  assignee: string
  onOpen: () => void
}

function TodoRow({ follow, assignee, onOpen }: RowProps) {
  const intl = useIntl()
  const { id, content, task_status, due_at, next_at } = follow
  // A task made up of mentions alone leaves no text, so a dash stands in for it.
  const text = parseTaskContent(content).text || '—'
  const isDone = task_status === 'done'
  const isKnown = Object.hasOwn(statuses, task_status)
  const status = statuses[isKnown ? (task_status as keyof typeof statuses) : 'todo']
  // A finished task shows no deadline. For the others, `next_at` steps in when `due_at` is empty.
  const due = isDone ? undefined : dueLabel(due_at || next_at, Date.now(), intl)
  const openLabel = intl.formatMessage(messages.openInAqo)
  return (
    <li
      className={cn(
        'group relative rounded-md bg-background-secondary/60 py-1.5 pr-2 pl-3 text-xs',
        isDone && 'text-text-quiet',
      )}
    >
      <span className={cn('absolute inset-y-1.5 left-1 w-0.5 rounded-full', status.stripe)} />
      <p title={text} className={cn('line-clamp-2 break-words', isDone && 'line-through')}>
        {text}
      </p>
      <div className="mt-1 flex flex-wrap items-center gap-x-1.5 gap-y-0.5 text-[11px] text-text-quiet">
        {assignee && (
          <span className="flex min-w-0 items-center gap-1.5">
            <span className={cn('size-1.5 shrink-0 rounded-full', status.dot)} />
            <span className="truncate">{assignee}</span>
          </span>
        )}
        {due && <span className={cn('shrink-0', tones[due.tone])}>{due.text}</span>}
        {isKnown && <span className="ml-auto shrink-0">{intl.formatMessage(status.message)}</span>}
      </div>
      <button
        type="button"
        data-testid={`todo-open-${id}`}
        aria-label={openLabel}
        title={openLabel}
        onClick={onOpen}
        className="absolute top-1 right-1 cursor-pointer rounded-sm bg-background-primary p-1 text-text-quiet opacity-0 hover:text-text-primary touch:opacity-100 focus-visible:opacity-100 in-[.group:hover]:opacity-100"
      >
        <ExternalLink className="size-3" />
      </button>
    </li>
  )
}
