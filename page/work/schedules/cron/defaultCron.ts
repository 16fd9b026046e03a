/** When a new schedule runs unless the user changes it: every day at 2 PM. */
export const defaultCron = '0 0 14 * * *'
