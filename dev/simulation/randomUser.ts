/*
 * Plays a user who acts at random in the windows of a World and tells a Ledger what should become
 * of the messages. live draws actions from a weighted list; an action that applies changes a
 * window through its Tab and returns a line for the log. Turns and answers come back through the
 * callbacks given to the World and go to the same ledger. rest comes after live: it lets
 * everything settle in one window and hands the ledger what is left. User and World draw from one
 * seeded generator, so an additional draw anywhere changes the rest of the run.
 */
import { flushMs } from './browser'
import { Ledger } from './ledger'
import type { loadWindow } from './loadWindow'
import { oldChat, type Tab, World } from './world'

const minute = 60_000
/** Milliseconds until the results of a user's action are on the disk. An edit takes a while. */
const storedAfterMs = flushMs + 500
/**
 * The World creates both chats empty, and the windows share them, so that several windows can act
 * on the same chat.
 */
const chats = ['a', 'b']
const mostWindows = 3
/** Endings of messages, which change what the agent does. */
const endings = ['', '', '', ' slowly', ' slowly', ' plan', ' failing', ' asking']

/**
 * The one field that takeBackFrom needs, so that it can search both the prompts on screen and the
 * stored messages.
 */
interface Prompt {
  text: string
}

/**
 * Returns the text for the log, or undefined if the action doesn't apply now. In that case live
 * draws again and counts nothing.
 */
type Action = (tab: Tab, chat: string) => string | undefined

/** Simulates a user who writes numbered messages while connections, windows and agents fail. */
export class RandomUser {
  /**
   * The clock is read through a function because the constructor sets the world only after this
   * field.
   */
  readonly ledger = new Ledger(() => this.world.clock.now)
  readonly world: World
  readonly steps: string[] = []

  constructor(seed: number, openWindow: Awaited<ReturnType<typeof loadWindow>>) {
    const tell = (text: string) => this.tell(text)
    this.world = new World(seed, openWindow, {
      onTurn: (tab, start) => {
        tell(`  ${tab.name} begins a turn in ${start.chat}: ${start.prompt.slice(0, 40)}`)
        // Runs inside judge so that a fault appears in the log right below the turn that caused
        // it.
        this.judge(() => {
          // No action sends anything here: write declines this chat, and its only prompt,
          // "Release", doesn't pass the filter of pickPrompt.
          if (start.chat === oldChat) this.ledger.blame('an old chat went on by itself')
          this.ledger.noteTurn(start)
        })
      },
      onAnswer: (text) => {
        tell(`  the agent answers ${text.slice(0, 40)}`)
        this.judge(() => this.ledger.noteAnswer(text))
      },
      onEnd: () => this.ledger.noteEnd(),
    })
  }

  /**
   * Logs the faults that an action adds, found by comparing the length of the list before and
   * after. This needs a synchronous action and a ledger that appends to the same array.
   */
  private judge(action: () => void) {
    const { faults } = this.ledger
    const before = faults.length
    action()
    for (const fault of faults.slice(before)) this.tell(`FAULT: ${fault}`)
  }

  private tell(text: string) {
    // The remainder keeps the times short: 123,456,789 ms becomes 23456.79.
    const seconds = (this.world.clock.now / 1000) % 100_000
    this.steps.push(`${seconds.toFixed(2)} ${text}`)
  }

  /** Actions with their relative frequency. */
  private readonly actions: [times: number, action: Action][] = [
    [40, this.write],
    [4, this.startChat],
    [8, this.changeChat],
    [6, this.stop],
    [7, this.sendNow],
    [4, this.startCorrection],
    [6, this.endCorrection],
    [2, this.removeQueued],
    [5, this.edit],
    [2, this.regenerate],
    [2, this.resend],
    [4, this.draft],
    [8, this.allow],
    [4, this.comeBack],
    [2, this.speak],
    [8, this.breakConnection],
    [3, this.goOffline],
    [5, this.reload],
    [3, this.openWindow],
    [3, this.closeWindow],
    [1, this.endAgent],
    [1, this.cutPower],
  ]
  /**
   * Repeats each action as often as its weight, so that a uniform draw respects the weights. The
   * list has 128 entries, 40 of them write, which is therefore drawn about 31% of the time. It
   * must stay below the list it is made from, since fields are set in order.
   */
  private readonly often = this.actions.flatMap(([times, action]) =>
    Array.from({ length: times }, () => action),
  )

  /** Performs random actions with pauses between them. */
  async live(count: number) {
    const { random, clock } = this.world
    // Only performed actions count, so the loop has no step of its own.
    for (let done = 0; done < count; ) {
      // There is no window after the last one has closed or the power has failed.
      const tab = random.pick(this.world.tabs) ?? this.world.openTab()
      if (!tab.chat) tab.show(random.pick(chats) ?? '')
      // The list holds the methods without their object, hence the call with this.
      const text = random.pick(this.often)?.call(this, tab, tab.chat)
      // No simulated time passes before the next draw.
      if (text === undefined) continue
      this.tell(`${tab.name}, ${tab.chat}: ${text}`)
      done += 1
      const isPatient = random.happens(0.03)
      // The cube makes short pauses frequent, so that actions collide: a draw of 0.5 gives 625 ms,
      // one of 0.9 gives 3645 ms. The rare pause of three minutes lets slow recoveries run.
      await clock.pass(isPatient ? 3 * minute : random.between(0, 1) ** 3 * 5000)
    }
  }

  private write(tab: Tab, chat: string) {
    const { random } = this.world
    const { draft, isSpoken } = tab.use((code) => code.inspect(chat))
    // While a chat is spoken, the agent has ended or the old chat is shown, the user writes
    // nothing.
    if (isSpoken || tab.agent.hasEnded || chat === oldChat) return undefined
    // A text already in the box goes out as it is, such as "Perhaps" from the draft action.
    if (draft) {
      this.ledger.want(draft)
      tab.use((code) => code.send(chat))
      return `sends "${draft}"`
    }
    if (random.happens(0.03)) {
      // All these commands have the same text, so they are counted instead of named.
      this.ledger.clears.wished += 1
      tab.use((code) => code.type(chat, '/clear'))
      tab.use((code) => code.send(chat))
      return 'sends "/clear"'
    }
    const beginning = random.happens(0.08) ? 'Stop, ' : ''
    const ending = random.pick(endings) ?? ''
    // The ledger supplies the name, and this function puts the beginning and the ending around it.
    const write = (name: string) => beginning + name + ending
    const text = this.ledger.add(tab.pageName, write, chat)
    // Typing comes first because send takes its text from the draft and empties it.
    const isOnItsWay = tab.use((code) => {
      code.type(chat, text)
      return code.send(chat)
    })
    // A queued message is sent automatically later, unless it interrupts the agent.
    if (!beginning) this.ledger.leave(text)
    return `writes "${text}"${isOnItsWay ? '' : ', which waits'}`
  }

  private startChat(tab: Tab) {
    if (tab.agent.hasEnded) return undefined
    // Without a chat as the last argument, since the new chat doesn't exist yet.
    const text = this.ledger.add(tab.pageName, (name) => name)
    // The text box gets back the text of a chat that couldn't be created.
    tab.use((code) => code.startChat(text)).catch(() => this.ledger.takeBack(text))
    return `begins a new chat with "${text}"`
  }

  private changeChat(tab: Tab) {
    const chat = this.world.random.pick([...chats, oldChat]) ?? ''
    if (chat === tab.chat) return undefined
    tab.show(chat)
    return 'is shown'
  }

  private stop(tab: Tab, chat: string) {
    const { turn, queue } = tab.use((code) => code.inspect(chat))
    // In other states there is no turn to stop.
    if (turn !== 'working' && turn !== 'waiting' && turn !== 'outlived') return undefined
    // The sent messages come from the state before the stop, which may change the queue.
    for (const { content } of queue.sent) this.ledger.stop(content)
    tab.use((code) => code.stop(chat))
    return 'stops the turn'
  }

  /**
   * Picks a queued message that isn't being sent at this moment, or undefined if there is none.
   */
  private pickQueued(tab: Tab, chat: string) {
    const { queue } = tab.use((code) => code.inspect(chat))
    return this.world.random.pick(queue.messages.filter(({ id }) => !queue.inFlightIds.has(id)))
  }

  private sendNow(tab: Tab, chat: string) {
    const message = this.pickQueued(tab, chat)
    // A message that is open for correction can't be sent from here.
    if (!message || tab.use((code) => code.inspect(chat).queue.editedId) === message.id)
      return undefined
    this.ledger.want(message.content)
    if (message.content === '/clear') this.ledger.clears.wished += 1
    tab.use((code) => void code.queueOf(chat).sendNow(message.id))
    return `sends "${message.content}" now`
  }

  /**
   * Only opens the message. endCorrection finishes the job in a later step, so that other actions
   * and failures can come between the two.
   */
  private startCorrection(tab: Tab, chat: string) {
    const message = this.pickQueued(tab, chat)
    if (!message) return undefined
    tab.use((code) => code.queueOf(chat).startEdit(message.id))
    return `begins to correct "${message.content}"`
  }

  private endCorrection(tab: Tab, chat: string) {
    const { editedId, messages } = tab.use((code) => code.inspect(chat)).queue
    // Finds nothing if no correction is open or the message has left the queue meanwhile.
    const message = messages.find(({ id }) => id === editedId)
    if (!message) return undefined
    // The old text stays in front, so a second correction of "x" gives "x corrected corrected".
    const text = `${message.content} corrected`
    this.ledger.correct(text)
    tab.use((code) => code.queueOf(chat).endEdit(message.id, text))
    return `corrects "${message.content}"`
  }

  private removeQueued(tab: Tab, chat: string) {
    const message = this.pickQueued(tab, chat)
    if (!message) return undefined
    this.ledger.takeBack(message.content)
    tab.use((code) => code.queueOf(chat).remove(message.id))
    return `removes "${message.content}"`
  }

  private pickPrompt(tab: Tab, chat: string) {
    const { prompts } = tab.use((code) => code.inspect(chat))
    // Takes the last three prompts first and filters afterwards, so fewer than three may remain.
    // Texts that begin with "Stop, " drop out here.
    return this.world.random.pick(prompts.slice(-3).filter(({ text }) => text.startsWith('m')))
  }

  /** Records that a message and all later ones are deleted, in the window and in the backend. */
  private takeBackFrom(tab: Tab, chat: string, { text }: Prompt, shown: readonly Prompt[]) {
    const stored = this.world.conversations.get(chat) ?? []
    // Another window can't find out any more whether these messages had arrived.
    const unconfirmed = this.world.tabs
      .filter((other) => other !== tab)
      .flatMap((other) => other.use((code) => code.inspect(chat).queue))
      .flatMap(({ messages, sent }) => [...messages, ...sent].map(({ content }) => content))
    // The window and the backend may hold different messages, so each list is cut at its own
    // position. A text in both is taken back twice.
    for (const list of [shown, stored]) {
      const first = list.findIndex((one) => one.text === text)
      // Without this check, slice(-1) would take back the last message of a list that lacks the
      // text.
      if (first < 0) continue
      for (const one of list.slice(first)) {
        this.ledger.takeBack(one.text)
        if (unconfirmed.includes(one.text)) this.ledger.excuse(one.text)
      }
    }
  }

  private edit(tab: Tab, chat: string) {
    const prompt = this.pickPrompt(tab, chat)
    if (!prompt) return undefined
    // Read before the edit, which removes these prompts from the window.
    const { prompts } = tab.use((code) => code.inspect(chat))
    const text = this.ledger.add(tab.pageName, (name) => name, chat)
    // If the window refuses the edit, the new text is withdrawn and the old messages stay
    // expected.
    if (!tab.use((code) => code.edit(chat, prompt.id, text))) this.ledger.takeBack(text)
    else this.takeBackFrom(tab, chat, prompt, prompts)
    return `edits "${prompt.text}" into ${text}`
  }

  private regenerate(tab: Tab, chat: string) {
    const prompt = this.pickPrompt(tab, chat)
    if (!prompt) return undefined
    const { prompts } = tab.use((code) => code.inspect(chat))
    // A refusal leaves the ledger untouched, so the action can count as not performed.
    if (!tab.use((code) => code.edit(chat, prompt.id, prompt.text))) return undefined
    this.takeBackFrom(tab, chat, prompt, prompts)
    // Must follow takeBackFrom, which has just taken back this very prompt along with the later
    // ones.
    this.ledger.repeat(prompt.text)
    return `wants another answer to "${prompt.text}"`
  }

  /**
   * Unlike regenerate, this takes nothing back: the ledger only learns that the text may come once
   * more.
   */
  private resend(tab: Tab, chat: string) {
    const prompt = this.pickPrompt(tab, chat)
    if (!prompt || tab.agent.hasEnded) return undefined
    this.ledger.repeat(prompt.text)
    tab.use((code) => code.resend(chat, prompt.id, prompt.text))
    return `sends "${prompt.text}" again`
  }

  private draft(tab: Tab, chat: string) {
    const { draft } = tab.use((code) => code.inspect(chat))
    // Switches between an empty box and a begun text, which the next write in this chat would
    // send.
    tab.use((code) => code.type(chat, draft ? '' : 'Perhaps'))
    return draft ? 'empties the text box' : 'begins to write'
  }

  private allow(tab: Tab, chat: string) {
    if (tab.use((code) => code.inspect(chat)).turn !== 'waiting') return undefined
    tab.use((code) => code.allow(chat))
    return 'allows what the agent asks for'
  }

  /**
   * Shows the same chat again, which makes the window refresh it.
   */
  private comeBack(tab: Tab, chat: string) {
    tab.show(chat)
    return 'has the focus again'
  }

  private speak(tab: Tab, chat: string) {
    const { turn, isSpoken } = tab.use((code) => code.inspect(chat))
    // Speech can end at any time but begins only in an idle chat.
    if (!isSpoken && turn !== 'idle') return undefined
    tab.use((code) => code.speak(isSpoken ? undefined : chat))
    return isSpoken ? 'stops speaking' : 'begins to speak'
  }

  private breakConnection({ agent }: Tab) {
    const losesTurns = this.world.random.happens(0.5)
    agent.breakConnection({ losesTurns })
    return `the connection breaks${losesTurns ? ', and the turns with it' : ''}`
  }

  private goOffline(tab: Tab) {
    const { clock, random } = this.world
    tab.setOnline(false)
    // The network returns after 0.1 to 20 seconds. If the page has closed by then, setOnline does
    // nothing.
    clock.after(random.between(100, 20_000), () => tab.setOnline(true))
    return 'the network is gone for a while'
  }

  private reload(tab: Tab) {
    // The tab keeps its agent, session storage and chat, while its page name changes.
    tab.load()
    return 'reloads'
  }

  private openWindow() {
    if (this.world.tabs.length >= mostWindows) return undefined
    this.world.openTab()
    return 'another window opens'
  }

  private closeWindow(tab: Tab) {
    this.world.closeTab(tab)
    return 'closes'
  }

  private endAgent(tab: Tab) {
    const { clock, random } = this.world
    tab.agent.end()
    // The window outlives its agent by one to four seconds, in which write, startChat and resend
    // decline. Closing it is harmless if it has already gone, since closeTab reports an end only
    // for a window still in the list.
    clock.after(random.between(1000, 4000), () => this.world.closeTab(tab))
    return 'its agent ends'
  }

  private cutPower() {
    this.world.cutPower()
    // Actions younger than this limit may not have reached the disk, so the ledger can't insist on
    // them.
    this.ledger.forgetSince(this.world.clock.now - storedAfterMs)
    return 'the power fails'
  }

  /** Chats that the application lists, so that the user can open them. */
  private listChats() {
    // A chat without messages isn't listed.
    const listed = [...this.world.conversations].filter(([, messages]) => messages.length > 0)
    return listed.map(([chat]) => chat).filter((chat) => chat !== oldChat)
  }

  /** Opens the home screen on a site. */
  private async visitSite() {
    // This window shares the browser with the others, but its agent starts without any
    // conversations. Opening the home screen here tests what that does to texts waiting on this
    // computer.
    const { world } = this
    const tab = world.openTab({ isOnSite: true })
    tab.use((code) => void code.openHome())
    await world.clock.pass(minute)
    world.closeTab(tab)
  }

  /** Leaves a single window open until nothing happens any more, then checks all messages. */
  async rest() {
    const { world, ledger } = this
    // Longer than the longest network failure (20 seconds) and the delay after an agent's end (4
    // seconds), so both are over before the windows close.
    await world.clock.pass(30_000)
    // closeTab replaces the list instead of changing it, so the loop still reaches all windows.
    for (const tab of world.tabs) world.closeTab(tab)
    // Taken before a home screen opens, since that can change the conversations.
    const listed = this.listChats()
    await this.visitSite()
    const tab = world.openTab()
    tab.use((code) => void code.openHome())
    await world.clock.pass(minute)
    // The set removes duplicates, as "a" and "b" are usually listed too.
    const opened = new Set([...chats, ...listed])
    for (const chat of opened) {
      tab.show(chat)
      await world.clock.pass(20 * minute)
    }
    // Read after the last chat has had its time, so that all states belong to the same moment.
    const states = [...opened].map((chat) => tab.use((code) => code.inspect(chat)))
    const atHome = tab.use((code) => code.inspectHome())
    this.judge(() => {
      for (const { queue, turn, failure, isPaused } of states) {
        // The agent waits for the user's permission.
        if (turn === 'waiting') continue
        // After such a long rest a turn should be over and a queue empty, unless it is paused. An
        // idle chat with one queued message and no pause is blamed.
        if (turn !== 'idle' || (queue.messages.length > 0 && !isPaused))
          ledger.blame(`a chat waits for nothing (${turn})`)
        // A sent message may remain only beside a failure that the user can see.
        if (queue.sent.length > 0 && !failure) ledger.blame('a message counts as sent for ever')
      }
      ledger.checkHome(atHome, listed)
      // Lists all places where a message may have ended up. Duplicates stay in the lists.
      ledger.check({
        'the conversation': [...world.conversations.values()].flatMap((messages) =>
          messages.flatMap(({ role, text }) => (role === 'user' ? text : [])),
        ),
        'the queue': states.flatMap(({ queue }) => queue.messages.map(({ content }) => content)),
        'the home screen': atHome,
      })
    })
  }
}
