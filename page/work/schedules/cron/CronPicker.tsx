import { useEffectEvent, useLayoutEffect, useMemo, useState } from 'react'
import { type IntlShape, useIntl } from 'react-intl'
import { getErrorMessage } from '../../../core/errors'
import { cn } from '../../../ui/cn'
import {
  buildCronExpression,
  type CronPeriod,
  type CronSchedule,
  changeCronSchedule,
  cronPeriods,
  getLastDay,
  isValidDay,
  readCronSchedule,
} from './cronExpression'
import { describeCronExpression } from './describeCron'
import { Choice } from './fields'
import { cronPickerMessages as messages } from './messages'
import { PeriodFields } from './PeriodFields'

interface Props {
  /** Read again only when its `cron` changes. Without one the picker begins with a new schedule. */
  schedule?: { cron: string } | null
  /** Told the expression after each change, and once at the beginning. */
  onChange: (cron: string) => void
  /** Told likewise whether the expression can be saved. */
  isValid: (isValid: boolean) => void
}

/** Sets when something runs by itself, and says in words when that will be. */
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
  // Not a moment later, or Enter right after a digit would save the time from before.
  useLayoutEffect(() => report(result), [result])

  return (
    <div className="flex flex-col gap-3 text-sm">
      <div className="flex flex-wrap items-center gap-x-3 gap-y-2">
        <Choice
          words={schedule.period === 'custom' ? messages.mode : messages.every}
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
