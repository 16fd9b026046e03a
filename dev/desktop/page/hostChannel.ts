import type { HostMessage, PageMessage, PageQuestion } from './messages'
import type { ValueCodec } from './valueCodec'

/**
 * A frame's connection to the host process. Like every function in this folder, its source is
 * injected into pages, so it may use only its parameters and the page's globals.
 */
export function createHostChannel(codec: ValueCodec, names: PageNames) {
  const globals = globalThis as unknown as Record<string, (text: string) => void>
  const post = globals[names.post]
  delete globals[names.post]

  const isMainFrame = window === window.top
  const waiting = new Map<number, (message: HostMessage) => void>()
  const listeners: ((channel: string, args: unknown[]) => void)[] = []
  let lastId = 0

  const write = (content: PageMessage | PageQuestion, id?: number) =>
    codec.toText({ ...content, id, url: location.href, isMainFrame })

  const receive = (text: string) => {
    const message = codec.fromText(text) as HostMessage
    if ('channel' in message) {
      for (const listener of listeners) listener(message.channel, message.args)
      return
    }
    const answer = waiting.get(message.id)
    waiting.delete(message.id)
    answer?.(message)
  }
  Object.defineProperty(globalThis, names.receive, { value: receive })

  return {
    isMainFrame,
    tell(message: PageMessage): void {
      post?.(write(message))
    },
    request(message: PageMessage): Promise<unknown> {
      lastId += 1
      const id = lastId
      return new Promise((resolve, reject) => {
        post?.(write(message, id))
        waiting.set(id, (answer) =>
          'error' in answer ? reject(answer.error) : 'value' in answer && resolve(answer.value),
        )
      })
    },
    /** Blocks the page until the host process answers. Chromium passes the request on to it. */
    ask(question: PageQuestion): unknown {
      const request = new XMLHttpRequest()
      request.open('POST', names.questionUrl, false)
      request.send(write(question))
      return codec.fromText(request.responseText)
    },
    onEvent(listener: (channel: string, args: unknown[]) => void): void {
      listeners.push(listener)
    },
  }
}

export interface PageNames {
  post: string
  receive: string
  questionUrl: string
}

export type HostChannel = ReturnType<typeof createHostChannel>
