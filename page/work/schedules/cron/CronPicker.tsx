import { useEffectEvent, useLayoutEffect, useMemo, useState } from 'react'
import { type IntlShape, useIntl } from 'react-intl'
import { getErrorMessage } from '../../../core/errors'
import { cn } from '../../../ui/cn'
import {
  buildCronExpression,
  type CronSchedule,
  changeCronSchedule,
  getLastDay,
  isValidDay,
  readCronSchedule,
} from './cronExpression'
import { type CronPeriod, cronPeriods } from './cronPeriods'
import { describeCronExpression } from './describeCron'
import { Choice } from './LabeledFields'
import { cronPickerMessages as messages } from './messages'
import { PeriodFields } from './PeriodFields'

interface Props {
  /** Initial schedule, read again only when its `cron` changes. Without it the default is used. */
  schedule?: { cron: string } | null
  /** Receives the expression on mount and after each change. */
  onChange: (cron: string) => void
  /** Receives whether the expression is valid, on mount and after each change. */
  isValid: (isValid: boolean) => void
}

/** Edits a cron expression with simple fields, and describes it in words. */
export function CronPicker({ schedule: given, onChange, isValid }: Props) {
  const intl = useIntl()
  const cron = given?.cron ?? ''
  const [readCron, setReadCron] = useState(cron)
  const [schedule, setSchedule] = useState(() => readCronSchedule(cron))
  if (cron !== readCron) {
    setReadCron(cron)
    setSchedule(readCronSchedule(cron))
  }
  const change = (changes: Partial<CronSchedule>) =>
    setSchedule(changeCronSchedule(schedule, changes))
  const result = useMemo(() => evaluate(schedule, intl), [schedule, intl])

  const report = useEffectEvent(({ expression, fault }: Evaluation) => {
    onChange(expression)
    isValid(fault === undefined)
  })
  // A layout effect, since Enter right after a digit would otherwise save the previous time.
  useLayoutEffect(() => report(result), [result])

  return (
    <div className="flex flex-col gap-3 text-sm">
      <div className="flex flex-wrap items-center gap-x-3 gap-y-2">
        <Choice
          label={schedule.period === 'custom' ? messages.mode : messages.every}
          options={cronPeriods.map((period) => [period, messages[period]])}
          value={schedule.period}
          onChange={(period) => change({ period: period as CronPeriod })}
        />
        <PeriodFields schedule={schedule} change={change} />
      </div>
      <p
        role="status"
        className={cn('min-h-5', result.fault ? 'text-text-danger' : 'text-text-quiet')}
      >
        {result.fault ?? result.description}
      </p>
    </div>
  )
}

interface Evaluation {
  expression: string
  description?: string
  fault?: string
}

function evaluate(schedule: CronSchedule, { formatMessage }: IntlShape): Evaluation {
  const expression = buildCronExpression(schedule)
  const hasDay = ['month', 'quarter', 'year'].includes(schedule.period)
  if (hasDay && !isValidDay(schedule)) {
    const max = getLastDay(schedule)
    return { expression, fault: formatMessage(messages.invalidDayOfMonth, { max }) }
  }
  if (!expression.trim()) return { expression, fault: formatMessage(messages.emptyCronError) }
  try {
    return { expression, description: describeCronExpression(expression) }
  } catch (error) {
    return { expression, fault: getErrorMessage(error) }
  }
}
