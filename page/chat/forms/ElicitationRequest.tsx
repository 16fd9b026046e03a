import { CircleCheck, Clock, Puzzle } from 'lucide-react'
import { type ReactNode, useMemo, useState } from 'react'
import { useIntl } from 'react-intl'
import {
  type ElicitationValues,
  extendElicitation,
  getExtendedExpiry,
} from '../../core/agentRequests/elicitations'
import type { findElicitationRequest } from '../../core/chat/chatMessage'
import { AnswerButton } from '../../core/consent/AnswerButton'
import { consentMessages } from '../../core/consent/messages'
import { OpenQuestion } from '../../core/consent/OpenQuestion'
import { StrangersText } from '../../core/consent/StrangersText'
import { isRecord } from '../../core/isRecord'
import { cn } from '../../ui/cn'
import { formatMinutes } from '../status/elapsed'
import { useCountdown } from '../status/useCountdown'
import { formDrafts } from './formDrafts'
import { JsonSchemaForm } from './JsonSchemaForm'
import { elicitationRequestMessages as messages } from './messages'

const urgentSeconds = 60

function Outcome({ icon, children }: { icon?: ReactNode; children: string }) {
  return (
    <p
      role="status"
      className="flex w-fit items-center gap-2 rounded-lg bg-background-secondary px-4 py-2 text-sm dark:bg-background-secondary/50 [&_svg]:size-4 [&_svg]:shrink-0"
    >
      {icon}
      {children}
    </p>
  )
}

interface Props {
  sessionId: string
  isCancelledMessage: boolean
  /** Whether the form was submitted. */
  isClicked: boolean
  actionRequiredContent: NonNullable<ReturnType<typeof findElicitationRequest>>
  /** Resolves to false if the request is no longer pending. */
  onSubmit: (elicitationId: string, values: ElicitationValues) => Promise<boolean>
}

/** Form for the questions of an extension. Closes when the extension stops waiting. */
export function ElicitationRequest(props: Props) {
  const { sessionId, isCancelledMessage, isClicked, actionRequiredContent, onSubmit } = props
  const { id, message, requested_schema: schema, expiresAt } = actionRequiredContent.data
  const { formatMessage } = useIntl()
  const [attempt, setAttempt] = useState<{ expiresAt: number; outcome: 'sent' | 'failed' }>()
  // After a lost connection the agent may ask again, with a new `expiresAt`.
  const sending = attempt?.expiresAt === expiresAt ? attempt.outcome : undefined
  const isSubmitted = isClicked || sending === 'sent'
  const end = getExtendedExpiry(id) ?? expiresAt
  const secondsLeft = useCountdown(isSubmitted || isCancelledMessage ? null : end)
  const question = useMemo(
    () => JSON.stringify([sessionId, message, schema]),
    [sessionId, message, schema],
  )
  const hasFields = isRecord(schema.properties) && Object.keys(schema.properties).length > 0

  async function send(values: ElicitationValues) {
    setAttempt({ expiresAt, outcome: 'sent' })
    const isDelivered = await onSubmit(id, values).catch((error) => {
      console.error('Error submitting elicitation response:', error)
      return false
    })
    if (isDelivered) formDrafts.noteSent(question)
    else setAttempt({ expiresAt, outcome: 'failed' })
  }

  const asker = formatMessage(consentMessages.extensionAsks)
  const text = message || formatMessage(messages.defaultMessage)
  const submitted = (
    <Outcome icon={<CircleCheck className="text-green-600 dark:text-green-400" />}>
      {formatMessage(messages.submitted)}
    </Outcome>
  )

  if (isCancelledMessage) return <Outcome>{formatMessage(messages.cancelled)}</Outcome>
  if (isClicked) return submitted
  if (secondsLeft === 0)
    return <Outcome icon={<Clock />}>{formatMessage(messages.expired)}</Outcome>
  return (
    <>
      {isSubmitted && submitted}
      {/* Hidden rather than removed after sending, so that the input survives a failed
          delivery. */}
      <OpenQuestion
        question={`${asker}: ${text}`}
        isOpen={!isSubmitted}
        hidden={isSubmitted}
        className="overflow-hidden rounded-lg border border-border-primary text-sm"
      >
        <header className="flex flex-col gap-0.5 bg-background-secondary px-4 py-2.5">
          <p className="flex items-center gap-1.5 text-text-secondary text-xs">
            <Puzzle className="size-3.5" />
            {asker}
          </p>
          <p className="wrap-anywhere whitespace-pre-wrap">
            <StrangersText text={text} />
          </p>
        </header>
        <div className="flex flex-col gap-3 p-4">
          {hasFields ? (
            <JsonSchemaForm
              schema={schema}
              initialValues={formDrafts.get(question)}
              onChange={(values) => {
                formDrafts.keep(question, values)
                extendElicitation(id)
              }}
              onSubmit={send}
              submitLabel={formatMessage(messages.submit)}
            />
          ) : (
            <AnswerButton size="sm" className="self-start" onClick={() => send({})}>
              {formatMessage(messages.accept)}
            </AnswerButton>
          )}
          {sending === 'failed' && (
            <p role="alert" className="text-text-danger">
              {formatMessage(messages.submitError)}
            </p>
          )}
        </div>
        {secondsLeft !== null && (
          <footer
            className={cn(
              'flex items-center gap-2 border-border-primary border-t px-4 py-2 text-text-secondary text-xs',
              secondsLeft <= urgentSeconds && 'text-text-danger',
            )}
          >
            <Clock className="size-3.5 animate-pulse" />
            {formatMessage(messages.waitingForResponse, {
              timeRemaining: formatMinutes(secondsLeft),
            })}
          </footer>
        )}
      </OpenQuestion>
    </>
  )
}
