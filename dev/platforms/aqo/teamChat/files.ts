/*
 * Takes uploads, whole or in chunks, posts them as group messages of kind 'file' and serves them
 * back in pieces. Both upload tools end in `share`, which sends a message whose JSON body holds
 * the path and then stores the content under that path. Listing and download start from the
 * message, so a file can be fetched only while its body has the path.
 */
import { Refusal } from '../refusal'
import type { User } from '../users'
import { type Group, type Message, toLocalTime } from './groups'
import type { Arguments, Tool } from './teamChat'

type Send = (group: Group, user: User, said: Partial<Message> & { body: string }) => Message

const megabyte = 2 ** 20
const maxBytes = 200 * megabyte
const keepDays = 7

interface Upload {
  pieces: Buffer[]
  message?: Message
}

/** Keeps uploaded files in memory, by the path that their message contains. */
export function createFiles(findGroup: (id: unknown) => Group, send: Send): Record<string, Tool> {
  // Entries are never deleted: `share` numbers the next path by the map's size, and after a
  // deletion it could use a path twice.
  const files = new Map<string, Buffer>()
  const uploads = new Map<string, Upload>()

  function share({ conv_id, name, mime, client_msg_id }: Arguments, user: User, content: Buffer) {
    if (content.length > maxBytes) throw new Refusal(413, 'too_large', 'The file is too large')
    const path = `/im/${files.size + 1}`
    const file = { name, size: content.length, mime, path }
    const message = send(findGroup(conv_id), user, {
      kind: 'file',
      body: JSON.stringify(file),
      client_msg_id: String(client_msg_id),
    })
    // A repeated upload returns the earlier message, whose path already has the file.
    if (message.body.includes(`"${path}"`)) files.set(path, content)
    return message
  }

  // Needs a message of kind 'file'. A recalled one has an empty body, on which `JSON.parse` would
  // throw, so callers check the kind first.
  const describe = ({
    body,
  }: Message): { name: string; size: number; mime: string; path?: string } => JSON.parse(body)

  return {
    im_limits: () => ({
      max_bytes: maxBytes,
      max_label: '200MB',
      single_max_bytes: 16 * megabyte,
      chunk_bytes: 4 * megabyte,
      get_chunk_bytes: 4 * megabyte,
      keep_days: keepDays,
    }),
    im_files: ({ conv_id }) => ({
      files: findGroup(conv_id)
        .messages.filter(({ kind }) => kind === 'file')
        .map((message) => {
          const { path, ...file } = describe(message)
          // `created_at` is local time; with a T for the space and no zone, `Date.parse` reads it
          // as local too.
          const expires = Date.parse(message.created_at.replace(' ', 'T')) + keepDays * 86_400_000
          return { seq: message.seq, ...file, expired: !path, expire_at: toLocalTime(expires) }
        })
        .reverse(),
    }),
    im_upload: (args, user) => {
      share(args, user, Buffer.from(String(args.content_b64), 'base64'))
    },
    im_upload_chunk: (args, user) => {
      const id = String(args.upload_id)
      const upload = uploads.get(id) ?? { pieces: [] }
      uploads.set(id, upload)
      // Stored by index, so chunks may arrive in any order and a repeated one replaces itself. The
      // indices must run from 0 to `total` - 1.
      upload.pieces[Number(args.index)] = Buffer.from(String(args.chunk_b64), 'base64')
      // `Object.keys` counts the filled slots only, while `length` would be 3 as soon as index 2
      // arrives.
      const isWhole = Object.keys(upload.pieces).length === Number(args.total)
      // Once the message exists, `??=` keeps a repeated chunk from sharing the file again.
      if (isWhole) upload.message ??= share(args, user, Buffer.concat(upload.pieces))
    },
    im_file_get: ({ conv_id, seq, offset = 0, length }) => {
      const message = findGroup(conv_id).messages[Number(seq) - 1]
      if (message?.kind !== 'file') throw new Refusal(404, 'notfound', 'There is no such file')
      const { name, mime, path = '' } = describe(message)
      const content = files.get(path)
      if (!content) throw new Refusal(404, 'notfound', 'The file has been removed')
      const start = Number(offset)
      // `subarray` stops at the end of the content. A 10 MB file read with a length of 4 MB comes
      // as 4, 4 and 2 MB, and `has_more` is false with the last piece.
      const piece = content.subarray(start, length ? start + Number(length) : undefined)
      return {
        content_b64: piece.toString('base64'),
        mime,
        name,
        size: piece.length,
        offset: start,
        has_more: start + piece.length < content.length,
      }
    },
  }
}
