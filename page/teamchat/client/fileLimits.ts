import { z } from 'zod'
import { text } from '../../core/aqo/fields'
import { WordedError } from './failure'
import { colabClientMessages as messages } from './messages'

/** Falls back on `usual` when the platform sends no valid limit. */
const limit = (usual: number) =>
  z.unknown().transform((value) => (typeof value === 'number' && value > 0 ? value : usual))

export const fileLimits = z
  .looseObject({})
  .catch({})
  .transform((reply) => ({
    maxBytes: limit(200 * 2 ** 20).parse(reply.max_bytes),
    maxLabel: text.parse(reply.max_label) || '200MB',
    /** Larger files are uploaded in pieces. */
    singleMaxBytes: limit(16 * 2 ** 20).parse(reply.single_max_bytes),
    chunkBytes: limit(4 * 2 ** 20).parse(reply.chunk_bytes),
    getChunkBytes: limit(4 * 2 ** 20).parse(reply.get_chunk_bytes),
    keepDays: limit(7).parse(reply.keep_days),
  }))

/** Size limits for a group's files, and the piece sizes for uploads and downloads. */
export type ImLimits = z.output<typeof fileLimits>

export const tooLarge = (files: readonly Pick<File, 'name'>[], { maxLabel }: ImLimits) =>
  new WordedError((intl) =>
    intl.formatMessage(messages.errFileTooLarge, {
      name: files.map(({ name }) => name).join('、'),
      limit: maxLabel,
    }),
  )
