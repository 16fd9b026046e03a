// The introduction is stored in the list of activities, as an entry with this prefix. Recipe files
// may write the prefix in capitals and put the entry anywhere in the list.
const messageStart = 'message:'
const isMessage = (entry: string) => entry.toLowerCase().startsWith(messageStart)

export const readMessage = (activities: readonly string[]): string =>
  activities.find(isMessage)?.slice(messageStart.length) ?? ''

export const listButtons = (activities: readonly string[]): string[] =>
  activities.filter((entry) => !isMessage(entry))

export const withMessage = (activities: readonly string[], message: string): string[] => [
  ...(message ? [messageStart + message] : []),
  ...listButtons(activities),
]
