/** Number of typed letters from which a search begins. */
export const minTermLength = 2

/** Time without typing after which a search begins, in milliseconds. */
export const typingPauseMs = 200

/**
 * Delay between the start of a search and its highlights, so that screens that filter by the term
 * have rendered before.
 */
export const highlightDelayMs = 150
