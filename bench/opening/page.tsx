import '../../page/ui/styles.css'
import '../../page/chat/session/conversation.css'
import { useRef } from 'react'
import { createRoot, type Root } from 'react-dom/client'
import { IntlProvider } from 'react-intl'
import { MemoryRouter } from 'react-router'
import type { ConversationActions } from '../../page/chat/messages/conversationActions'
import { Conversation } from '../../page/chat/session/view/Conversation'
import { ChatState } from '../../page/core/chat/chatMessage'
import { chatStore } from '../../page/core/chat/store'
import type { ScrollAreaHandle } from '../../page/ui/ScrollArea'
import { applyThemeTokens } from '../../page/ui/theme/applyThemeTokens'
import { buildConversation } from './conversation'

const never = () => new Promise<never>(() => {})
Object.assign(window, {
  appConfig: { get: () => undefined },
  hostBridge: {
    platform: 'linux',
    on() {},
    off() {},
    getAcpUrl: never,
    getSetting: never,
    onSettingsChanged: () => () => {},
  },
})

const actions: ConversationActions = {
  append() {},
  onMessageUpdate: async () => 'refused',
  onResend() {},
  onRegenerate() {},
  submitElicitationResponse: async () => false,
}
const dropTarget = { handleDrop: async () => {}, handleDragOver() {} }

function Session({ id }: { id: string }) {
  return (
    <Conversation
      isActive
      sessionId={id}
      chatState={ChatState.Idle}
      isBusy={false}
      actions={actions}
      scrollArea={useRef<ScrollAreaHandle>(null)}
      dropTarget={dropTarget}
      onQuote={() => {}}
    />
  )
}

const nextFrame = () => new Promise(requestAnimationFrame)
const container = document.getElementById('root')
if (!container) throw new Error('The page has no element to mount in')
let root: Root

const bench = {
  prepare: (id: string, turns: number) => chatStore.setMessages(id, buildConversation(turns)),

  /** Resolves when the newest message is on screen. */
  async open(id: string, turns: number) {
    root = createRoot(container)
    root.render(
      <IntlProvider locale="en-US" defaultLocale="en-US">
        <MemoryRouter>
          <Session id={id} />
        </MemoryRouter>
      </IntlProvider>,
    )
    while (!container.textContent?.includes(`Result ${turns - 1}`)) await nextFrame()
    await nextFrame()
  },

  /** Resolves when this many messages have been drawn. */
  async settle(rows: number) {
    while (container.querySelectorAll('[data-testid=message-container]').length < rows)
      await nextFrame()
  },

  async stream(sessionId: string, chunks: number) {
    for (let chunk = 0; chunk < chunks; chunk++) {
      const content = { type: 'text' as const, text: `word ${chunk} ` }
      const update = { sessionUpdate: 'agent_message_chunk' as const, messageId: 'new', content }
      chatStore.applyAcpSessionNotification({ sessionId, update })
      await nextFrame()
    }
  },

  close: () => root.unmount(),
}
Object.assign(window, { bench })
applyThemeTokens('light')
