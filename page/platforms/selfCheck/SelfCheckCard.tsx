/*
 * Shows the last self-check report as a list with a summary line and lets the user start a new
 * check. The report is read through `useSelfCheckReport`, while `run` awaits the check only to
 * know when it has ended or failed. Without a report the card has just its header and button; the
 * error of a failed check appears at the bottom.
 */
import { LoaderCircle, Stethoscope } from 'lucide-react'
import { useState } from 'react'
import { useIntl } from 'react-intl'
import { getErrorMessage } from '../../core/errors'
import { BusyButton } from '../../ui/BusyButton'
import {
  Card,
  CardActionSlot,
  CardContentSlot,
  CardDescriptionSlot,
  CardHeaderSlot,
  CardTitleSlot,
} from '../../ui/Card'
import { ErrorText } from '../../ui/ErrorText'
import { describeItem, itemLabels, shortDetail } from './describeItem'
import { selfCheckMessages as messages } from './messages'
import { type SelfCheckItem, type SelfCheckReport, useSelfCheckReport } from './report'
import { SelfCheckStatusIcon } from './SelfCheckStatusIcon'
import { useSelfCheck } from './useSelfCheck'

/** Result of the last check of the agent's environment, with a button to check again. */
export function SelfCheckCard() {
  const { formatMessage, formatTime } = useIntl()
  const report = useSelfCheckReport()
  // Marks the check as asked for by the user. `checkAdapters` takes a flag of the same name, under
  // which it also switches disabled tools back on.
  const check = useSelfCheck({ isManual: true })
  const [isRunning, setIsRunning] = useState(false)
  const [error, setError] = useState<string>()

  async function run() {
    setIsRunning(true)
    setError(undefined)
    // The failure is caught within this statement, so the line after it runs either way and the
    // button does not stay busy.
    await check().catch((failure) => setError(getErrorMessage(failure)))
    setIsRunning(false)
  }

  // A running check takes precedence, so `rerun` gives way to `running` even when an older report
  // is on screen.
  const label = isRunning ? messages.running : report ? messages.rerun : messages.run
  return (
    <Card data-testid="self-check-card">
      <CardHeaderSlot>
        <CardTitleSlot className="flex items-center gap-2">
          <Stethoscope aria-hidden className="size-4 shrink-0" />
          <h2>{formatMessage(messages.title)}</h2>
        </CardTitleSlot>
        <CardDescriptionSlot>
          <p>{formatMessage(messages.description)}</p>
          {report && <p>{formatMessage(messages.lastRun, { time: formatTime(report.at) })}</p>}
        </CardDescriptionSlot>
        <CardActionSlot>
          <BusyButton
            data-testid="self-check-run"
            size="sm"
            variant={report?.needsAction ? 'default' : 'outline'}
            isBusy={isRunning}
            onClick={run}
          >
            {isRunning && <LoaderCircle aria-hidden className="animate-spin" />}
            {formatMessage(label)}
          </BusyButton>
        </CardActionSlot>
      </CardHeaderSlot>
      {report && (
        <CardContentSlot className="flex flex-col gap-3 px-4">
          <ul className="grid grid-cols-[auto_auto_1fr] gap-x-3 gap-y-2">
            {report.items.map((item) => (
              <CheckedItem key={item.id} item={item} />
            ))}
          </ul>
          <Summary report={report} />
        </CardContentSlot>
      )}
      {error && <ErrorText className="px-4">{error}</ErrorText>}
    </Card>
  )
}

/**
 * The item spans all three columns of the list's grid and takes them over with `subgrid`, so
 * icons, names and descriptions line up from row to row. Outside such a grid the layout would not
 * hold.
 */
function CheckedItem({ item }: { item: SelfCheckItem }) {
  const intl = useIntl()
  // The row shows this short form, and the full `item.detail` remains as its tooltip. If the short
  // form is empty, the whole line is left out, tooltip included.
  const detail = shortDetail(item)
  return (
    <li className="col-span-full grid grid-cols-subgrid text-sm">
      <SelfCheckStatusIcon status={item.status} />
      <p>{intl.formatMessage(itemLabels[item.id])}</p>
      <div className="text-text-secondary">
        <p>{describeItem(item, intl)}</p>
        {detail && (
          <p
            data-testid={`self-check-detail-${item.id}`}
            title={item.detail}
            className="text-xs [overflow-wrap:anywhere]"
          >
            {detail}
          </p>
        )}
      </div>
    </li>
  )
}

/**
 * Picks a single sentence, the most urgent first. With two items `skipped` and no action needed it
 * speaks of 2 skipped items; if the report also needs action, the skipped ones go unmentioned. The
 * good news appears only when neither applies.
 */
function Summary({ report }: { report: SelfCheckReport }) {
  const { formatMessage } = useIntl()
  const count = report.items.filter(({ status }) => status === 'skipped').length
  return (
    <p data-testid="self-check-summary" className="text-sm text-text-secondary">
      {report.needsAction
        ? formatMessage(messages.needAction)
        : count > 0
          ? formatMessage(messages.summarySkipped, { count })
          : formatMessage(messages.allGood)}
    </p>
  )
}
