import { titleCaseWords } from './titleCaseWords'

/** Starts with "App:" because apps choose their own names and could pose as "Qem". */
export const appWindowTitle = (name: string): string => `App: ${titleCaseWords(name)}`
