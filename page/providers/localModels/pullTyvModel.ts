/*
 * Asks the service to download a model and follows its answer, which holds one JSON event per
 * line. Bytes become text, then lines, then checked events for `onEvent`. An HTTP failure, a
 * broken connection or an error event rejects. A stream that just ends counts as done, so callers
 * must compare the totals themselves.
 */
import { z } from 'zod'
import { onService, tyvAddresses } from './addresses'
import { httpError } from './fetchJson'

/**
 * A field of the wrong type becomes undefined, and the rest of the event stays usable.
 */
const text = z.string().optional().catch(undefined)
const bytes = z.number().optional().catch(undefined)
const pullEvent = z.object({ status: text, total: bytes, completed: bytes, error: text })

export type PullEvent = z.infer<typeof pullEvent>

/** Makes the local service download a model, and resolves when that is done. */
export async function pullTyvModel(
  name: string,
  address = tyvAddresses().service,
  onEvent?: (event: PullEvent) => void,
  signal?: AbortSignal,
): Promise<void> {
  const response = await fetch(onService(address, '/api/pull'), {
    method: 'POST',
    headers: { 'Content-Type': 'application/json' },
    body: JSON.stringify({ name, stream: true }),
    signal,
  })
  if (!response.ok || !response.body) throw httpError(response)
  for await (const line of readLines(response.body)) {
    const event = parseEvent(line)
    // Throwing also leaves the loop, which runs the `finally` of readLines and cancels the stream.
    if (event?.error) throw new Error(event.error)
    if (event) onEvent?.(event)
  }
}

/** Yields the lines of a stream, including a last one without a line break. */
async function* readLines(body: ReadableStream<BufferSource>): AsyncGenerator<string> {
  // The decoder stream holds back the bytes of a letter that is split between chunks.
  const reader = body.pipeThrough(new TextDecoderStream()).getReader()
  let rest = ''
  try {
    for (;;) {
      const { done, value = '' } = await reader.read()
      const lines = (rest + value).split('\n')
      // The last piece may be unfinished, so it waits for the next chunk: "a\nb" and "c\n" yield
      // "a", then "bc". At the end the remainder is yielded too, even if empty.
      rest = done ? '' : (lines.pop() ?? '')
      yield* lines
      if (done) return
    }
  } finally {
    void reader.cancel().catch(() => {})
  }
}

function parseEvent(line: string): PullEvent | undefined {
  try {
    return pullEvent.safeParse(JSON.parse(line)).data
  } catch {
    return undefined
  }
}
