import { z } from 'zod'
import type { ColabMessage } from '../../core/aqo/conversations'
import { fileName, number, text } from '../../core/aqo/fields'

const fileBody = z.object({
  name: fileName,
  size: number,
  mime: text,
  /** Empty once the platform has removed the file. */
  path: text,
})

export type FileBody = z.output<typeof fileBody>

/** Parses the body of a file message; undefined when it can't be parsed. */
export function readFileBody({ body }: Pick<ColabMessage, 'body'>): FileBody | undefined {
  try {
    return fileBody.safeParse(JSON.parse(body)).data
  } catch {
    return undefined
  }
}
