/**
 * Turns a cron expression into a function that tests a date in local time. Each of the six parts
 * becomes a list of range tests, one for each item between commas, and a value fits if one of them
 * holds. Mistakes in the expression throw while it is parsed, not when a date is tested.
 */
interface Field {
  name: string
  from: number
  to: number
  names?: string[]
}

/**
 * In the order of the expression, as parts are matched to fields by position. The index of a name
 * is its value, so the months need a filler at 0 to make jan 1.
 */
const fields: Field[] = [
  { name: 'second', from: 0, to: 59 },
  { name: 'minute', from: 0, to: 59 },
  { name: 'hour', from: 0, to: 23 },
  { name: 'day', from: 1, to: 31 },
  {
    name: 'month',
    from: 1,
    to: 12,
    names: 'x jan feb mar apr may jun jul aug sep oct nov dec'.split(' '),
  },
  { name: 'weekday', from: 0, to: 7, names: 'sun mon tue wed thu fri sat'.split(' ') },
]

/**
 * Parses "second minute hour day month weekday" (the second is optional). Returns a function that
 * tells whether a time matches.
 */
export function parseCron(expression: string): (moment: Date) => boolean {
  const parts = expression.trim().toLowerCase().split(/\s+/)
  if (parts.length === 5) parts.unshift('0')
  if (parts.length !== 6) throw new Error(`"${expression}" is no schedule: it needs six fields`)
  const [second, minute, hour, day, month, weekday] = fields.map((field, position) =>
    parseField(field, parts[position] ?? ''),
  ) as [Test, Test, Test, Test, Test, Test]
  // As in cron, when both the day and the weekday are restricted, one of them has to match.
  const eitherDay = !/^[*?]/.test(parts[3] ?? '') && !/^[*?]/.test(parts[5] ?? '')

  return (moment) => {
    const onDay = day(moment.getDate())
    // Sunday can be written as 0 or 7, but getDay gives 0, so a range such as 5-7 needs the second
    // test.
    const onWeekday = weekday(moment.getDay()) || (moment.getDay() === 0 && weekday(7))
    return (
      second(moment.getSeconds()) &&
      minute(moment.getMinutes()) &&
      hour(moment.getHours()) &&
      month(moment.getMonth() + 1) &&
      (eitherDay ? onDay || onWeekday : onDay && onWeekday)
    )
  }
}

type Test = (value: number) => boolean

function parseField(field: Field, text: string): Test {
  const tests = text.split(',').map((item): Test => {
    const [, range = '', step] = /^([^/]+)(?:\/(\d+))?$/.exec(item) ?? []
    const [first, last] = range.split('-')
    const open = range === '*' || range === '?'
    const from = open ? field.from : numberOf(field, first)
    // For minutes, 5/15 runs from 5 to 59 and fits 5, 20, 35 and 50, while a plain 5 ends at
    // itself.
    const to = open || (step && last === undefined) ? field.to : numberOf(field, last ?? first)
    const every = step === undefined ? 1 : Number(step)
    // Refuses a step of 0 and a range that runs backwards, such as 9-5.
    if (every < 1 || from > to) throw new Error(`"${item}" is no ${field.name} of a schedule`)
    return (value) => value >= from && value <= to && (value - from) % every === 0
  })
  return (value) => tests.some((test) => test(value))
}

function numberOf({ name, from, to, names = [] }: Field, text = ''): number {
  // Text that is neither a name nor digits becomes NaN, which fails the range check.
  const value = names.includes(text) ? names.indexOf(text) : /^\d+$/.test(text) ? Number(text) : NaN
  if (value >= from && value <= to) return value
  throw new Error(`"${text}" is no ${name} of a schedule`)
}
