import { type ChatSessionStore, createChatSessionStore } from './state/createChatSessionStore'

export type { SessionSnapshot } from './snapshot'

const store: ChatSessionStore = createChatSessionStore()

type Reading = 'getSnapshot' | 'subscribe' | 'subscribeAll' | 'listSessionIds'

export const chatStoreReader: Pick<ChatSessionStore, 'getSnapshot'> = store
export const chatStoreGlobal: Pick<ChatSessionStore, 'subscribeAll' | 'listSessionIds'> = store
/** The store's methods that change sessions. */
export const chatStore: Omit<ChatSessionStore, Reading> = store

/** For code outside components, which use `useSessionPart` instead. */
export const subscribeSession = store.subscribe
