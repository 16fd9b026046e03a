import { join } from 'node:path'

/** Path of the development agent's `qem` program. */
export const developmentAgent = (): string => join(process.env.QEM_BUILD ?? '', 'dev', 'qem')
