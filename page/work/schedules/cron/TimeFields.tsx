import { useState } from 'react'
import { useIntl } from 'react-intl'
import { hour12To24, hour24To12 } from './cronExpression'
import { Choice, NumberField } from './fields'
import { cronPickerMessages as messages } from './messages'
import type { FieldProps } from './PeriodFields'

const halves = [
  ['AM', 'AM'],
  ['PM', 'PM'],
] as const

/** The time of day, on the 12-hour clock. */
export function TimeFields({ schedule, change }: FieldProps) {
  const { formatMessage } = useIntl()
  const { hour, isPm } = hour24To12(Number(schedule.hour))
  /** The hour while somebody types it, which may be empty or too large. */
  const [typedHour, setTypedHour] = useState<string>()
  const setHour = (hour: number, isPm: boolean) => change({ hour: String(hour12To24(hour, isPm)) })
  return (
    <div className="flex items-center gap-2">
      {formatMessage(messages.at)}
      <NumberField
        min={1}
        max={12}
        aria-label={formatMessage(messages.hour)}
        value={typedHour ?? hour}
        onChange={(text) => {
          setTypedHour(text)
          if (/^(0?[1-9]|1[0-2])$/.test(text)) setHour(Number(text), isPm)
        }}
        onBlur={() => setTypedHour(undefined)}
      />
      :
      <NumberField
        min={0}
        max={59}
        aria-label={formatMessage(messages.minute)}
        value={schedule.minute.padStart(2, '0')}
        // Always two digits, however many zeros are left from before.
        onChange={(text) => change({ minute: String(Number(text)).padStart(2, '0') })}
      />
      <Choice
        aria-label="AM/PM"
        options={halves}
        value={isPm ? 'PM' : 'AM'}
        onChange={(half) => setHour(hour, half === 'PM')}
      />
    </div>
  )
}
