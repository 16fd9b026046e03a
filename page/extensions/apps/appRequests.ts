import type { UnaskedLink } from '../../../bridge/records/system'
import { AppEvents, dispatchAppEvent } from '../../core/chat/events'
import { isRecord } from '../../core/isRecord'
import { readMcpResource } from '../../core/mcp/resources'
import { callExtensionTool } from '../../core/mcp/tools'
import type { AppRequests, AppUse } from './connectApp'

interface Options {
  sessionId: string
  extensionName: string
  /** Sends a text as the user's next message. */
  append: (text: string) => void
  /** Leaves it to the user whether to send a text. */
  suggest: (text: string) => void
  use: AppUse
  invalidUrl: string
}

function readMessage(params: unknown): string {
  const content = isRecord(params) ? params.content : undefined
  if (!Array.isArray(content))
    throw new Error('Invalid message format: content must be an array of ContentBlock')
  const text = content.find((item) => isRecord(item) && item.type === 'text')?.text
  if (typeof text !== 'string' || !text)
    throw new Error('Invalid message format: content must contain a text block')
  return text
}

/**
 * Answers what an app asks: a message into the chat, a link, its extension's tools and resources. It
 * speaks for the user only right after a click or key in it.
 */
export function createAppRequests(options: Options): AppRequests {
  const { sessionId, extensionName, use } = options
  let unaskedLinks: UnaskedLink = 'ask'

  return {
    async takeMessage(params) {
      const text = readMessage(params)
      if (use.isRecent) {
        options.append(text)
        dispatchAppEvent(AppEvents.SCROLL_CHAT_TO_BOTTOM)
      } else options.suggest(text)
      return {}
    },

    async onopenlink({ url }) {
      const how = use.isRecent ? undefined : unaskedLinks
      // Who has said no, or is being asked, isn't asked again and again.
      unaskedLinks = how ? 'refuse' : 'ask'
      const result = await hostBridge.openExternal(url, how)
      if (how === 'ask' && result !== 'cancelled') unaskedLinks = 'ask'
      if (result === 'opened') return { status: 'success' }
      const message = result === 'cancelled' ? 'User cancelled' : options.invalidUrl
      return { status: 'error', message }
    },

    async oncalltool({ name, arguments: args }) {
      const { content, isError, structuredContent, _meta } = await callExtensionTool(
        sessionId,
        extensionName,
        name,
        args,
      )
      return { content, isError, structuredContent, _meta } as Awaited<
        ReturnType<NonNullable<AppRequests['oncalltool']>>
      >
    },

    async onreadresource({ uri }) {
      const resource = await readMcpResource(sessionId, extensionName, uri)
      const { text, mimeType } = resource
      return { contents: [{ uri: resource.uri, text, mimeType: mimeType ?? undefined }] }
    },
  }
}
