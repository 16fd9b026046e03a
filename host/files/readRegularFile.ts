import { constants } from 'node:fs'
import { withFile } from './withFile'

/**
 * Reads a file in a folder that others may have filled. Without O_NONBLOCK, opening a named pipe
 * would wait until another program writes to it, and would keep the application from quitting.
 * (Windows has neither; undefined counts as no flag.)
 */
export const readRegularFile = (
  path: string,
  mostBytes = Number.POSITIVE_INFINITY,
): Promise<Buffer> =>
  withFile(path, constants.O_RDONLY | constants.O_NONBLOCK, async (file) => {
    const status = await file.stat()
    if (!status.isFile()) throw new Error(`${path} is not a regular file`)
    if (status.size > mostBytes) throw new Error(`${path} is larger than ${mostBytes} bytes`)
    return file.readFile()
  })
