import { join } from 'node:path'

/** The path of the `qem` program that a development start uses. */
export const developmentAgent = (): string => join(process.env.QEM_BUILD ?? '', 'dev', 'qem')
