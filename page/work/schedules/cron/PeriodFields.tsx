/*
 * Picks the inputs for the current period and holds no settings itself. Values come from
 * `schedule`, and an edit goes out through `change` as a partial update that the owner merges,
 * after which the new schedule is rendered. Fields of other periods are hidden, but their settings
 * stay in the schedule.
 */
import { useId } from 'react'
import { useIntl } from 'react-intl'
import { Input } from '../../../ui/Input'
import { type CronSchedule, getLastDay, quarterStartMonths } from './cronExpression'
import { Choice, NumberField } from './LabeledFields'
import { cronPickerMessages as messages } from './messages'
import { TimeFields } from './TimeFields'

/**
 * Order matters: the position gives the cron number, from "1" for January to "12" for December.
 * The numbers have no leading zero, so that they equal the month stored in the schedule.
 */
const months = [
  messages.january,
  messages.february,
  messages.march,
  messages.april,
  messages.may,
  messages.june,
  messages.july,
  messages.august,
  messages.september,
  messages.october,
  messages.november,
  messages.december,
].map((label, index) => [String(index + 1), label] as const)

/**
 * Counted from zero, unlike the months: Sunday is "0" and Saturday "6".
 */
const weekdays = [
  messages.sunday,
  messages.monday,
  messages.tuesday,
  messages.wednesday,
  messages.thursday,
  messages.friday,
  messages.saturday,
].map((label, index) => [String(index), label] as const)

export interface FieldProps {
  schedule: CronSchedule
  /**
   * Takes only the fields that differ, as strings. The merge may adjust others, such as a day that
   * is too high for the new month.
   */
  change: (change: Partial<CronSchedule>) => void
}

/** The fields that the chosen period needs. */
export function PeriodFields({ schedule, change }: FieldProps) {
  const { formatMessage } = useIntl()
  const customId = useId()
  const { period } = schedule
  // Custom text replaces the other fields, including the time, and is passed on exactly as typed.
  if (period === 'custom')
    return (
      <div className="flex basis-full flex-col gap-1.5">
        <label htmlFor={customId}>{formatMessage(messages.cronExpression)}</label>
        <Input
          id={customId}
          value={schedule.customText}
          spellCheck={false}
          onChange={(event) => change({ customText: event.target.value })}
          className="font-mono"
        />
      </div>
    )
  // These periods have no time of day. A run each minute needs only its second, and a run each
  // hour only its minute. `min` and `max` limit the arrows but not typing, so values outside them
  // can still reach `change`.
  if (period === 'minute' || period === 'hour') {
    const unit = period === 'minute' ? 'second' : 'minute'
    return (
      <NumberField
        label={period === 'minute' ? messages.atSecond : messages.atMinute}
        min={0}
        max={59}
        value={schedule[unit]}
        onChange={(text) => change({ [unit]: text })}
      />
    )
  }
  // The other periods end with the time, and a daily schedule needs nothing else. The highest day
  // follows the settings: 31 for a month, 29 for February in a yearly schedule, and 28 for
  // quarters starting in February.
  return (
    <>
      {period === 'quarter' && (
        <Choice
          label={messages.startingMonth}
          options={months.filter(([month]) => quarterStartMonths.includes(month))}
          value={schedule.quarterStartMonth}
          onChange={(quarterStartMonth) => change({ quarterStartMonth })}
        />
      )}
      {period === 'year' && (
        <Choice
          label={messages.inMonth}
          options={months}
          value={schedule.month}
          onChange={(month) => change({ month })}
        />
      )}
      {(period === 'month' || period === 'quarter' || period === 'year') && (
        <NumberField
          label={messages.onDay}
          min={1}
          max={getLastDay(schedule)}
          value={schedule.dayOfMonth}
          onChange={(dayOfMonth) => change({ dayOfMonth })}
        />
      )}
      {period === 'week' && (
        <Choice
          label={messages.on}
          options={weekdays}
          value={schedule.dayOfWeek}
          onChange={(dayOfWeek) => change({ dayOfWeek })}
        />
      )}
      <TimeFields schedule={schedule} change={change} />
    </>
  )
}
