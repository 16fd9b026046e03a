import { AppEvents, dispatchAppEvent } from '../../core/chat/events'
import { readMcpResource } from '../../core/mcp/resources'
import { callExtensionTool } from '../../core/mcp/tools'
import type { AppRequests } from './connectApp'

interface Options {
  sessionId: string
  extensionName: string
  /** Sends a text as the user's next message. */
  append: (text: string) => void
  invalidUrl: string
}

/** Answers what an app asks: a message into the chat, a link, its extension's tools and resources. */
export function createAppRequests({
  sessionId,
  extensionName,
  append,
  invalidUrl,
}: Options): AppRequests {
  return {
    async onmessage({ content }) {
      const text = content.find((item) => item.type === 'text')?.text
      if (!text) throw new Error('Invalid message format: content must contain a text block')
      append(text)
      dispatchAppEvent(AppEvents.SCROLL_CHAT_TO_BOTTOM)
      return {}
    },

    async onopenlink({ url }) {
      const result = await hostBridge.openExternal(url)
      if (result === 'opened') return { status: 'success' }
      return { status: 'error', message: result === 'cancelled' ? 'User cancelled' : invalidUrl }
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
