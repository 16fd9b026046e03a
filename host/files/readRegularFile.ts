import { constants } from 'node:fs'
import { withFile } from './withFile'

/**
 * Reads a file in a folder that others may have filled. Without O_NONBLOCK, opening a named pipe
 * would wait until another program writes to it, and would keep the application from quitting.
 * (Windows has neither; undefined counts as no flag.)
 */
export const readRegularFile = (path: string): Promise<Buffer> =>
  withFile(path, constants.O_RDONLY | constants.O_NONBLOCK, async (file) => {
    if (!(await file.stat()).isFile()) throw new Error(`${path} is not a regular file`)
    return file.readFile()
  })
