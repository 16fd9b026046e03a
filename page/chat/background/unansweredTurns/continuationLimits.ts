/** Minutes that the agent waits for the user's answer, unless its reply names another time. */
export const usualMinutes = 30
export const leastMinutes = 5
export const mostMinutes = 240
/** Minutes until unfinished work goes on if the agent hasn't asked anything. */
export const minutesWithoutQuestion = 2

/** Number of continuations until the user must write. */
export const budget = 6
/** Number of times that a continuation is put off by a minute because the chat can't take it. */
export const mostDeferrals = 10
/** Older conversations aren't continued, because the user no longer expects it. */
export const longestPauseMs = 24 * 60 * 60_000
