/*
 * Checks how pullTyvModel reads a streamed answer. The helper stubs `fetch` with a response made
 * of the given chunks, so each test decides where the stream is split, and returns the events that
 * were reported.
 */
import { expect, test, vi } from 'vitest'
import { pullTyvModel } from './pullTyvModel'

/**
 * The trailing slash is deliberate: the expected request address below has a single one.
 */
const service = 'http://service.test/'

async function pull(...chunks: (string | Uint8Array)[]): Promise<unknown[]> {
  const body = new ReadableStream({
    start(controller) {
      const encoder = new TextEncoder()
      for (const chunk of chunks) {
        controller.enqueue(typeof chunk === 'string' ? encoder.encode(chunk) : chunk)
      }
      controller.close()
    },
  })
  const request = vi.fn(async () => new Response(body))
  vi.stubGlobal('fetch', request)
  const events: unknown[] = []
  await pullTyvModel('qwen3', service, (event) => events.push(event))
  expect(request).toHaveBeenCalledWith(
    'http://service.test/api/pull',
    expect.objectContaining({ method: 'POST', body: '{"name":"qwen3","stream":true}' }),
  )
  return events
}

test('events are parsed correctly, however the stream is split into chunks', async () => {
  const bytes = new TextEncoder().encode('{"status":"é"}\n')
  // 0xc3 is the first of the two UTF-8 bytes of "é", so a slice that ends here cuts the letter in
  // half.
  const letter = bytes.indexOf(0xc3) + 1
  // The second event spans two chunks. The blank line, the text, the bare number and the cut-off
  // last line are skipped without failing the download.
  expect(
    await pull('{"status":"a"}\n{"sta', 'tus":"b"}\r\n\nno event\n5\n', bytes.slice(0, letter)),
  ).toEqual([{ status: 'a' }, { status: 'b' }])
  expect(await pull(bytes.slice(0, letter), bytes.slice(letter))).toEqual([{ status: 'é' }])
  // The last line counts even without a line break.
  expect(await pull('{"total":4,"completed":1}')).toEqual([{ total: 4, completed: 1 }])
})

test.each(['', '\n', '\n{"status":"done"}\n'])(
  'an error event fails the download, even if %j follows',
  (rest) =>
    expect(pull('{"status":"a"}\n', `{"error":"the disk is full"}${rest}`)).rejects.toThrow(
      'the disk is full',
    ),
)
