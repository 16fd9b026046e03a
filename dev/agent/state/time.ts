/** The time in the unit that messages and jobs carry. */
export const unixSeconds = (): number => Math.floor(Date.now() / 1000)
