import { Agent, type Conversations, openPlan, type StoredMessage } from './agent'
import { Browser, createSessionStorage, Page } from './browser'
import { Clock } from './clock'
import type { loadWindow } from './loadWindow'
import { Random } from './random'
import type { SimulatedWindow, TurnStart } from './window'

type OpenWindow = Awaited<ReturnType<typeof loadWindow>>

interface Followers {
  onTurn: (tab: Tab, start: TurnStart) => void
  onAnswer: (text: string) => void
  /** Called when the last window has closed. */
  onEnd: () => void
}

/** Chat with an unfinished plan that is too old to be continued. */
export const oldChat = 'old'
const createOldConversation = (created: number): StoredMessage[] => [
  { id: '1', role: 'user', text: 'Release', created },
  { id: '2', role: 'assistant', text: '', plan: openPlan, created },
  { id: '3', role: 'assistant', text: 'So far.', created },
]

const hostBridge = new Proxy({}, { get: () => async () => undefined })

/** A window of the application with its agent. It stays the same through reloads. */
export class Tab {
  readonly agent: Agent
  private page: Page | undefined
  private code: SimulatedWindow | undefined
  private readonly sessionStorage = createSessionStorage()
  /** The chat on screen. */
  chat = ''
  private loads = 0

  constructor(
    readonly name: string,
    private readonly world: World,
    private readonly isOnSite: boolean,
  ) {
    const { clock, random, followers } = world
    const conversations = isOnSite ? new Map() : world.conversations
    this.agent = new Agent(clock, random, conversations, followers.onAnswer, (chat) =>
      world.tabs.some(({ agent }) => agent.isRunning(chat)),
    )
    this.load()
  }

  /** Name of the current page, which changes with each reload. */
  get pageName() {
    return `${this.name}, page ${this.loads}`
  }

  /** Loads or reloads the page. */
  load() {
    const { browser, openWindow, followers } = this.world
    this.close()
    this.loads += 1
    const page = new Page(browser, this.sessionStorage)
    this.page = page
    this.code = page.run(() =>
      openWindow({
        ...page.globals(),
        hostBridge,
        appConfig: {
          get: (name: string) =>
            this.isOnSite && name === 'QEM_EXTERNAL_BACKEND_SOURCE' ? 'settings' : undefined,
        },
        connectToAgent: (_signal: AbortSignal, handlers: Parameters<Agent['connect']>[0]) =>
          this.agent.connect(handlers, page.after),
        tellTurn: (start: TurnStart) => followers.onTurn(this, start),
      }),
    )
    if (this.chat) this.show(this.chat)
  }

  close() {
    if (!this.page?.isOpen) return
    // Lets the page write its pending changes to the storage.
    this.page.run(() => this.page?.events.dispatchEvent(new Event('pagehide')))
    this.world.browser.close(this.page)
    this.agent.breakConnection({ losesTurns: false })
  }

  show(chat: string) {
    this.chat = chat
    if (this.page) this.page.hash = `#/pair?resumeSessionId=${chat}`
    this.use((code) => code.openChat(chat))
  }

  /** Runs an action of the user in the window. */
  use<Answer>(action: (code: SimulatedWindow) => Answer): Answer {
    const { page, code } = this
    if (!page || !code) throw new Error(`${this.name} is closed`)
    return page.run(() => action(code))
  }

  setOnline(isOnline: boolean) {
    if (this.page?.isOpen) this.page.setOnline(isOnline)
  }
}

/** The application on one computer: its windows, their agents, the browser and the clock. */
export class World {
  readonly clock = new Clock()
  readonly random: Random
  readonly browser: Browser
  readonly conversations: Conversations
  tabs: Tab[] = []
  private count = 0

  constructor(
    seed: number,
    readonly openWindow: OpenWindow,
    readonly followers: Followers,
  ) {
    this.random = new Random(seed)
    this.browser = new Browser(this.clock, this.random)
    this.conversations = new Map([
      ['a', []],
      ['b', []],
      [oldChat, createOldConversation(this.clock.now / 1000 - 2 * 24 * 60 * 60)],
    ])
  }

  /** The agent of a site knows none of the conversations on this computer. */
  openTab({ isOnSite = false } = {}): Tab {
    this.count += 1
    const tab = new Tab(`window ${this.count}`, this, isOnSite)
    this.tabs.push(tab)
    return tab
  }

  closeTab(tab: Tab) {
    tab.close()
    tab.agent.end()
    const wasOpen = this.tabs.includes(tab)
    this.tabs = this.tabs.filter((one) => one !== tab)
    if (wasOpen && this.tabs.length === 0) this.followers.onEnd()
  }

  /** Simulates a power failure: all windows end at once and can't store anything before. */
  cutPower() {
    this.browser.loseUnsaved()
    for (const tab of this.tabs) tab.agent.end()
    this.tabs = []
    this.followers.onEnd()
  }
}
