import { useState } from 'react'
import { useIntl } from 'react-intl'
import { hour12To24, hour24To12 } from './cronExpression'
import { Choice, NumberField } from './LabeledFields'
import { cronPickerMessages as messages } from './messages'
import type { FieldProps } from './PeriodFields'

const halves = [
  ['AM', 'AM'],
  ['PM', 'PM'],
] as const

/** Time of day on a 12-hour clock. */
export function TimeFields({ schedule, change }: FieldProps) {
  const { formatMessage } = useIntl()
  const { hour, isPm } = hour24To12(Number(schedule.hour))
  /** Raw text of the hour field during input, which may be empty or out of range. */
  const [typed, setTyped] = useState<{ text: string; wasPm: boolean }>()
  const setHour = (hour: number, isPm: boolean) => change({ hour: String(hour12To24(hour, isPm)) })
  return (
    <div className="flex items-center gap-2">
      {formatMessage(messages.at)}
      <NumberField
        min={1}
        max={12}
        aria-label={formatMessage(messages.hour)}
        value={typed?.text ?? hour}
        onChange={(text) => {
          // "16" becomes 4 PM at once. Ignored, it would leave the hour at the "1".
          const isOf24 = /^(1[3-9]|2[0-3])$/.test(text)
          const wasPm = typed?.wasPm ?? isPm
          setTyped(isOf24 ? undefined : { text, wasPm })
          if (isOf24) change({ hour: text })
          else if (/^(0?[1-9]|1[0-2])$/.test(text)) setHour(Number(text), wasPm)
          // "0" is midnight, unless it turns out to be the beginning of "09".
          else if (/^00?$/.test(text)) change({ hour: '0' })
        }}
        onBlur={() => setTyped(undefined)}
      />
      :
      <NumberField
        min={0}
        max={59}
        aria-label={formatMessage(messages.minute)}
        value={schedule.minute.padStart(2, '0')}
        // Normalizes to two digits, since the field may contain extra leading zeros.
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
