import { type ChatSessionStore, createChatSessionStore } from './state/createChatSessionStore'

export type { SessionSnapshot } from './snapshot'

const store: ChatSessionStore = createChatSessionStore()

type Reading = 'getSnapshot' | 'subscribe' | 'subscribeAll' | 'listSessionIds'

export const chatStoreReader: Pick<ChatSessionStore, 'getSnapshot'> = store
export const chatStoreGlobal: Pick<ChatSessionStore, 'subscribeAll' | 'listSessionIds'> = store
/** The writer. */
export const chatStore: Omit<ChatSessionStore, Reading> = store

/** For `useSessionSnapshot`; screens follow a session through that. */
export const subscribeSession = store.subscribe
