import { useState } from 'react'
import { useIntl } from 'react-intl'
import { useDecisions } from '../approvals/rememberedDecisions'
import { ExpandChevron } from '../sections/ExpandChevron'
import { type ToolCallProps, ToolCallWithResponse } from '../ToolCallWithResponse'
import { DelegatePhaseIcon } from './DelegatePhaseIcon'
import { type DelegatePhase, getDelegateLabel, getDelegatePhase } from './delegateGroup'
import { parallelDelegatesMessages as messages } from './messages'

type Shared = Pick<ToolCallProps, 'sessionId' | 'isStreamingMessage' | 'append'>

type DelegateItem = Omit<ToolCallProps, keyof Shared>

interface Props extends Shared {
  /** Delegate calls in message order. */
  items: readonly DelegateItem[]
}

const phases: readonly DelegatePhase[] = ['running', 'returned', 'failed', 'queued']

/** Summary of the tasks that subagents do in parallel. It expands to the individual tasks. */
export function ParallelDelegatesGroup({ items, ...shared }: Props) {
  const { formatMessage } = useIntl()
  const findDecision = useDecisions()
  const [isOpen, setIsOpen] = useState(false)
  const [wasAsking, setWasAsking] = useState(false)

  const delegates = items.map((item, index) => {
    const { toolRequest, toolResponse, isPendingApproval, confirmationContent } = item
    const isDecided = confirmationContent && findDecision(confirmationContent)
    return {
      item,
      label: getDelegateLabel(
        toolRequest,
        formatMessage(messages.taskFallback, { index: index + 1 }),
      ),
      phase: getDelegatePhase({
        toolResponse,
        needsAnswer: isPendingApproval && !isDecided,
        isTurnRunning: shared.isStreamingMessage,
      }),
    }
  })
  const counts = phases.map((wanted) => ({
    phase: wanted,
    count: delegates.filter(({ phase }) => phase === wanted).length,
  }))
  const summary = [
    formatMessage(messages.summary, { total: items.length }),
    ...counts
      .filter(({ count }) => count > 0)
      .map(({ phase, count }) => formatMessage(messages[phase], { count })),
  ].join(' · ')
  const isAsking = delegates.some(({ phase }) => phase === 'queued')
  if (isAsking !== wasAsking) {
    setWasAsking(isAsking)
    // Expands the group, so that the user sees the question.
    if (isAsking) setIsOpen(true)
  }

  return (
    <div data-testid="parallel-delegates">
      <button
        type="button"
        data-testid="parallel-delegates-toggle"
        aria-expanded={isOpen}
        onClick={() => setIsOpen(!isOpen)}
        className="group flex w-full cursor-pointer items-center gap-2 rounded-sm py-1 text-left font-mono text-[12.5px] tracking-tight"
      >
        <ExpandChevron
          size={3}
          isExpanded={isOpen}
          className="opacity-50 group-hover:opacity-100 group-focus-visible:opacity-100"
        />
        <span className="truncate">{summary}</span>
      </button>
      {isOpen && (
        <div data-testid="parallel-delegates-list" className="flex flex-col gap-3 pt-1 pl-5">
          {delegates.map(({ item, label, phase }) => (
            <div key={item.toolRequest.id} data-testid="parallel-delegate-item">
              <p className="flex items-center gap-2 pb-1 text-muted text-xs">
                <DelegatePhaseIcon phase={phase} />
                <span className="truncate">{label}</span>
              </p>
              <div className="pl-5">
                <ToolCallWithResponse {...item} {...shared} />
              </div>
            </div>
          ))}
        </div>
      )}
    </div>
  )
}
