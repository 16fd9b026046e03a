import { type ChatSessionStore, createChatSessionStore } from './state/createChatSessionStore'

export type { SessionSnapshot } from './snapshot'

const store: ChatSessionStore = createChatSessionStore()

type Reading = 'getSnapshot' | 'subscribe' | 'subscribeAll' | 'listSessionIds'

export const chatStoreReader: Pick<ChatSessionStore, 'getSnapshot'> = store
export const chatStoreGlobal: Pick<ChatSessionStore, 'subscribeAll' | 'listSessionIds'> = store
/** The writer. */
export const chatStore: Omit<ChatSessionStore, Reading> = store

/** Components follow a session by `useSessionPart`. */
export const subscribeSession = store.subscribe
