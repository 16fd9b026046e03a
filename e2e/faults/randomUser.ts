/*
 * Drives the application with random actions and faults, so that a caller can check whether any
 * numbered message gets lost. start sets up a temporary folder with a wrapped agent and launches
 * the application, each doSomething call runs random actions until one is logged, and findMessages
 * finally settles everything in one window and returns where the numbers are. takenBack and
 * pendingEdits hold the numbers whose absence is no loss. The private actions share the counter,
 * the log and the current qem, which killAll replaces.
 */
import { mkdirSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { setTimeout as delay } from 'node:timers/promises'
import { fileURLToPath } from 'node:url'
import type { Page } from 'playwright-core'
import { composerOf, openHome } from '../harness/chat'
import { launchQem, type Qem } from '../harness/launchQem'
import { cleanUpLater } from '../harness/leftovers'
import { followQueue } from './followQueue'
import { listChats, nameOf, numbersIn, type Places, readAgent, readWindow } from './places'
import { untilOnDisk } from './untilOnDisk'

/**
 * openWindow does nothing once this many windows are open, not counting those in closing.
 */
const maxWindows = 3
const maxChats = 6
/** Milliseconds after which a window has stored written text. */
const savingMs = 2000

/**
 * The long first answer keeps a turn running while other actions happen. write adds "Answer
 * slowly" to about four in ten messages to ask for it.
 */
const scenario = `
- when: slowly
  steps: [{ say: { text: "${'A word and another. '.repeat(12)}", pause: 100 } }]
- when: ''
  steps: [{ say: "I have read it." }]
`

/** An entry of the log, which is printed when a message goes missing. */
interface Step {
  /**
   * Milliseconds since startedAt. history prints seconds, so 1234 becomes 1.23.
   */
  at: number
  text: string
}

type Action = (page: Page, name: string) => Promise<void>
/**
 * Each copy is one more chance in pick: editQueued with 12 of 116 places is drawn about one time
 * in ten.
 */
const repeat = (times: number, action: Action) => Array.from({ length: times }, () => action)

/** Writes numbered messages and causes faults at random. */
export class RandomUser {
  /** Messages that may be missing in the end: replaced by an edit, or forgotten by the agent. */
  readonly takenBack = new Set<number>()
  /** Edits that no window has accepted yet. During a running turn an edit changes nothing. */
  readonly pendingEdits = new Set<number>()
  /**
   * Shared by write and editSent, which both raise it first. After three messages it is 3 and
   * numbers() returns 1, 2, 3.
   */
  private count = 0
  private actionsDone = 0
  private readonly steps: Step[] = []
  /**
   * endAgent puts a window here while it waits to be closed. windows() skips it, so it counts
   * neither as a target nor as a remaining window.
   */
  private readonly closing = new Set<Page>()
  private readonly startedAt = Date.now()
  /** The folder in which the agent stores its chats. */
  private readonly sessions: string

  private constructor(
    private readonly random: () => number,
    private qem: Qem,
    private readonly restart: () => Promise<Qem>,
    private readonly folder: string,
  ) {
    this.sessions = join(folder, 'data', 'sessions')
  }

  /**
   * A factory, because the launch has to be awaited before the object exists and a constructor
   * can't await.
   */
  static async start(random: () => number): Promise<RandomUser> {
    const folder = mkdtempSync(join(tmpdir(), 'qem-faults-'))
    cleanUpLater({ folder })
    const home = join(folder, 'home')
    // agents is where agentOf looks for process ids, and home is passed to every launch.
    for (const name of ['agents', 'home']) mkdirSync(join(folder, name))
    writeFileSync(join(folder, 'scenario.yaml'), scenario)
    const shakyAgent = fileURLToPath(new URL('shakyAgent.mjs', import.meta.url))
    const program = join(folder, 'qem')
    // The application gets one executable path, so a small script supplies Node and the agent
    // file. exec keeps the process id, and the quoted "$@" keeps arguments with spaces whole.
    writeFileSync(program, `#!/bin/sh\nexec "${process.execPath}" "${shakyAgent}" "$@"\n`, {
      mode: 0o755,
    })
    const env = {
      QEM_BINARY: program,
      FAULTS_AGENT: join(process.env.QEM_BUILD ?? '', 'dev', 'qem'),
      FAULTS_FOLDER: join(folder, 'agents'),
      QEM_SCENARIO: join(folder, 'scenario.yaml'),
      QEM_PATH_ROOT: join(folder, 'data'),
    }
    const launch = async () => {
      const qem = await launchQem({ env, home })
      await composerOf(await qem.firstPage()).waitFor()
      return qem
    }
    return new RandomUser(random, await launch(), launch, folder)
  }

  numbers = () => Array.from({ length: this.count }, (_, index) => index + 1)

  /** Returns the log, either all of it or from shortly before a message on. */
  history(number?: number): string[] {
    // Without a number nothing is looked up and the whole log is returned. With one, three entries
    // before its first mention are included, or everything if it was never mentioned.
    const first = this.steps.findIndex(({ text }) => number && text.includes(nameOf(number)))
    const steps = number ? this.steps.slice(Math.max(0, first - 3)) : this.steps
    return steps.map(({ at, text }) => `${(at / 1000).toFixed(2)} ${text}`)
  }

  private log(text: string) {
    this.steps.push({ at: Date.now() - this.startedAt, text })
  }

  /**
   * Marks an action as done, which ends the loop in doSomething. Side remarks go through log, as
   * they must not end it.
   */
  private logAction(text: string) {
    this.actionsDone += 1
    this.log(text)
  }

  /**
   * An empty list gives index 0 and thus undefined, which callers take as nothing to do.
   */
  private pick<Item>(items: readonly Item[]): Item | undefined {
    return items[Math.floor(this.random() * items.length)]
  }

  private async windows(): Promise<Page[]> {
    return (await this.qem.pages()).filter((page) => !page.isClosed() && !this.closing.has(page))
  }

  /** Each action, repeated by its relative probability. */
  private readonly actions = [
    ...repeat(40, this.write),
    ...repeat(10, this.changeChat),
    ...repeat(6, this.openHome),
    ...repeat(6, this.writeFirst),
    ...repeat(12, this.editQueued),
    ...repeat(5, this.stop),
    ...repeat(7, this.sendNow),
    ...repeat(5, this.editSent),
    ...repeat(8, this.breakConnection),
    ...repeat(6, this.reload),
    ...repeat(3, this.openWindow),
    ...repeat(3, this.closeWindow),
    ...repeat(2, this.endAgent),
    ...repeat(1, this.forgetSession),
    ...repeat(2, this.killAll),
  ]

  async doSomething(): Promise<void> {
    const before = this.actionsDone
    // An action does nothing when its button isn't on screen. Then another one is tried.
    while (this.actionsDone === before) {
      const page = this.pick(await this.windows())
      const action = this.pick(this.actions)
      if (!page || !action) continue
      const name = this.nameWindow(page)
      // Called for each stored change, even long after this action. A number in a stored queue
      // proves that a window accepted the edit.
      const onChange = (kept: string, numbers: number[]) => {
        this.log(`  ${name} keeps ${kept}`)
        for (const number of numbers) this.pendingEdits.delete(number)
      }
      // A reloaded page has lost its hook, so it is set up again before each action. Failure costs
      // log entries but doesn't hold up the action.
      await followQueue(page, onChange).catch(() => {})
      // Errors go to log and not to logAction, so an action that failed before logging itself is
      // followed by another try. Just the first line is kept, as the rest of such messages tends
      // to be long.
      await action
        .call(this, page, name)
        .catch(({ message }) => this.log(`  ${name}: ${action.name}: ${message.split('\n')[0]}`))
    }
  }

  private readonly names = new Map<Page, string>()
  private nameWindow(page: Page): string {
    // Closed windows stay in the map, so its size keeps growing and no name is given twice.
    const name = this.names.get(page) ?? `window ${this.names.size + 1}`
    this.names.set(page, name)
    return name
  }

  private readonly shortTimeout = { timeout: 3000 }

  private async write(page: Page, name: string) {
    const box = composerOf(page)
    if (!(await box.isVisible())) return
    const left = await box.inputValue(this.shortTimeout)
    if (left) {
      // What still stands in the box is sent now, so these numbers are expected at the end again.
      for (const number of numbersIn(left)) this.takenBack.delete(number)
      await box.press('Enter', this.shortTimeout)
      return this.logAction(`${name}: Enter again for "${left}"`)
    }
    this.count += 1
    this.wroteAt = Date.now()
    const text = `${nameOf(this.count)}${this.random() < 0.4 ? ' Answer slowly' : ''}`
    const where = new URLSearchParams(page.url().split('?')[1]).get('resumeSessionId') ?? 'home'
    this.logAction(`${name}: writes "${text}" in ${where}`)
    const number = this.count
    try {
      // Append to the text that a window closed just now may have left in the box.
      await box.press('Control+End', this.shortTimeout)
      await page.keyboard.insertText(text)
      // The keyboard types into whatever has the focus, and the box may belong to another chat by
      // now. Reading it back avoids pressing Enter on the wrong text.
      const written = await box.inputValue(this.shortTimeout)
      if (!written.includes(text)) throw new Error('Another chat came on screen meanwhile')
      await box.press('Enter', this.shortTimeout)
    } catch {
      this.logAction(`${name}: could not write ${nameOf(number)}`)
      // It is unknown how far the text got, so the message is allowed to be missing.
      this.takenBack.add(number)
    }
  }

  private chats = () => listChats(this.sessions)

  private async goTo(page: Page, hash: string) {
    // A page that has just begun to load would miss the new URL.
    await page.getByRole('button').first().waitFor({ timeout: 10_000 })
    // Changing just the hash keeps the document, and with it the hook of followQueue.
    await page.evaluate((address) => {
      location.hash = address
    }, hash)
  }

  private async changeChat(page: Page, name: string) {
    const chat = this.pick(this.chats())
    // Returning without a log entry makes doSomething draw again.
    if (!chat) return
    this.logAction(`${name}: opens chat ${chat}`)
    await this.goTo(page, `#/pair?resumeSessionId=${chat}`)
  }

  private async openHome(page: Page, name: string) {
    if (this.chats().length >= maxChats) return this.changeChat(page, name)
    this.logAction(`${name}: opens the home screen`)
    await this.goTo(page, '#/')
  }

  /** Writes the first message of a new chat and leaves before the chat has an answer. */
  private async writeFirst(page: Page, name: string) {
    if (this.chats().length >= maxChats) return
    await this.goTo(page, '#/')
    await composerOf(page).waitFor(this.shortTimeout)
    await this.write(page, name)
    // Up to 600 ms, so that the page is left at varying points of the sending.
    await delay(600 * this.random())
    const leave = this.pick([this.changeChat, this.reload, this.showSettings])
    await leave?.call(this, page, name)
  }

  private async showSettings(page: Page, name: string) {
    this.logAction(`${name}: opens the settings`)
    await this.goTo(page, '#/settings')
  }

  /**
   * A string label must match the whole name. exact has no effect on a pattern, so a pattern needs
   * its own anchors, such as the $ in sendNow.
   */
  private async press(page: Page, label: string | RegExp) {
    const button = page.getByRole('button', { name: label, exact: true }).filter({ visible: true })
    if ((await button.count()) === 0) throw new Error(`There is no button "${label}"`)
    await button.first().click(this.shortTimeout)
  }

  private async stop(page: Page, name: string) {
    await this.press(page, 'Stop')
    this.logAction(`${name}: stops the turn`)
  }

  private async sendNow(page: Page, name: string) {
    await this.press(page, /send this message now$/i)
    this.logAction(`${name}: sends the queued message now`)
  }

  /** Edits a queued message. The message keeps its number, whether or not the edit is saved. */
  private async editQueued(page: Page, name: string) {
    const expand = page.getByTitle('Expand queue').filter({ visible: true })
    if (await expand.count()) await expand.click(this.shortTimeout)
    const waiting = page.getByTitle(/Click to edit/).filter({ visible: true })
    const count = await waiting.count()
    if (count === 0) return
    const message = waiting.nth(Math.floor(this.random() * count))
    const text = await message.innerText(this.shortTimeout)
    await message.click(this.shortTimeout)
    this.logAction(`${name}: corrects the queued "${text}"`)
    this.wroteAt = Date.now()
    // The editor is found by the old text as its name, so that text has to be read before the
    // click opens it.
    const editor = page.getByRole('textbox', { name: text, exact: true })
    await editor.fill(`${text} Corrected.`, this.shortTimeout)
    await delay(1000 * this.random())
    const end = this.pick(['Save', 'Cancel', 'Collapse queue']) ?? 'Save'
    await this.press(page, end)
    this.logAction(`${name}: ends the correction by "${end}"`)
  }

  private async editSent(page: Page, name: string) {
    const rows = page.locator('[data-message-role=user]').filter({ visible: true })
    const row = rows.last()
    if ((await rows.count()) === 0) return
    const text = await row.innerText(this.shortTimeout)
    await row.hover(this.shortTimeout)
    await row.getByRole('button', { name: /^Edit message: / }).click(this.shortTimeout)
    // A row without a number gives 0, which is never handed out and so cuts nothing from the lists
    // below.
    const [old = 0] = numbersIn(text)
    this.count += 1
    const number = this.count
    this.logAction(`${name}: edits Message ${old}. into ${nameOf(number)}`)
    const chat = new URLSearchParams(page.url().split('?')[1]).get('resumeSessionId') ?? ''
    const editor = page.getByRole('textbox', { name: 'Edit message content' })
    try {
      await editor.fill(nameOf(number), this.shortTimeout)
      // Must come before the button is pressed: the page may store the edit at once, and onChange
      // would otherwise find nothing to remove.
      this.pendingEdits.add(number)
      // An edit also removes all later messages, some perhaps from another window.
      const shown = numbersIn((await rows.allInnerTexts()).join())
      // If 3 is edited and the window shows 1, 3, 4 while the agent has 1, 3, 4, 6, then 3, 4 and
      // 6 are taken back. Both lists are read before the edit shortens them.
      for (const list of [shown, readAgent(this.sessions, chat)])
        if (list.includes(old))
          for (const cut of list.slice(list.indexOf(old))) this.takenBack.add(cut)
      await this.press(page, 'Edit message in place')
      await editor.waitFor({ state: 'detached', timeout: 5000 })
    } catch {
      this.logAction(`${name}: could not edit into ${nameOf(number)}`)
      this.takenBack.add(number)
      await this.press(page, 'Cancel').catch(() => {})
    }
  }

  private async agentOf(page: Page): Promise<number> {
    // The port in this address is also the name of the file in which the agent's process id is
    // kept.
    const address = await page.evaluate(() => hostBridge.getAcpUrl())
    const port = new URL(address ?? '').port
    return Number(readFileSync(join(this.folder, 'agents', port), 'utf8'))
  }

  private async breakConnection(page: Page, name: string) {
    // By default SIGUSR2 ends a process, so this relies on the agent program handling it.
    process.kill(await this.agentOf(page), 'SIGUSR2')
    this.logAction(`${name}: the connection breaks`)
  }

  private async reload(page: Page, name: string) {
    this.logAction(`${name}: reloads`)
    await page.reload({ waitUntil: 'commit', timeout: 10_000 })
  }

  private async openWindow(_page?: Page) {
    const before = await this.windows()
    if (before.length >= maxWindows) return
    await this.qem.act('menu', 'File', 'New Chat Window')
    // New means not in the list read before the menu click, so that list has to be taken first.
    const isNew = (page: Page) => !before.includes(page) && !this.closing.has(page)
    const opened = await this.qem.waitForPage(isNew)
    this.logAction(`${this.nameWindow(opened)}: opens`)
  }

  private async closeWindow(page: Page, name: string) {
    if ((await this.windows()).length < 2) return
    this.logAction(`${name}: closes`)
    await page.close()
  }

  /** Ends the window's agent. The window asks the user to close it, which happens a bit later. */
  private async endAgent(page: Page, name: string) {
    const agent = await this.agentOf(page)
    // This window is about to close, so another one must be open first. If none can be opened, the
    // agent is left running.
    if ((await this.windows()).length < 2) {
      await this.openWindow()
      if ((await this.windows()).length < 2) return
    }
    process.kill(agent, 'SIGHUP')
    this.logAction(`${name}: its agent ends`)
    this.closing.add(page)
    // Runs in the background while other actions continue, 1 to 4 seconds later. The page may
    // already be gone then, so a failing close is ignored.
    void delay(1000 + 3000 * this.random()).then(() => {
      this.logAction(`${name}: closes, as its agent has ended`)
      return page.close().catch(() => {})
    })
  }

  private wroteAt = 0
  private async killAll(page: Page) {
    // Counts from the last writing: 500 ms after it, 1500 ms are left, and after 2 seconds
    // nothing. The kill has to follow the saving, or text could be missing that was never stored.
    await delay(Math.max(0, this.wroteAt + savingMs - Date.now()))
    await untilOnDisk(page, this.qem.userData)
    await delay(3000 * this.random())
    await this.qem.kill()
    this.logAction('everything is killed')
    // windows() asks the current qem, so it has to be replaced before the next action can find a
    // page.
    this.qem = await this.restart()
    this.log('it starts again')
  }

  private async forgetSession() {
    const chat = this.pick(this.chats())
    if (!chat) return
    const file = (type: string) => join(this.sessions, `${chat}.${type}`)
    // The numbers come from the history file, so they are read before it is deleted.
    for (const number of readAgent(this.sessions, chat)) this.takenBack.add(number)
    rmSync(file('json'), { force: true })
    rmSync(file('jsonl'), { force: true })
    this.logAction(`the agent forgets chat ${chat}`)
  }

  /** Sends what is left on the home screen, since only the user can send it. */
  private async sendFromHome(page: Page) {
    for (;;) {
      await openHome(page)
      await delay(1500)
      const box = composerOf(page)
      const text = await box.inputValue()
      // Several messages can be queued, and a locator that matches more than one element makes
      // click fail, hence first().
      const queued = page.getByRole('button', { name: 'Send this message now' }).first()
      if (text) await box.press('Enter')
      else if (await queued.isVisible()) await queued.click()
      else return
      this.log(`sends ${text || 'what is queued'} from the home screen`)
      // The address gets a chat id once the message has led to a chat. Then the next round goes
      // back to see what is left.
      await page.waitForURL(/resumeSessionId/)
    }
  }

  /** Opens every chat until no message moves any more. Returns where each message is. */
  async findMessages(): Promise<Places> {
    await delay(5000)
    const [page, ...others] = await this.windows()
    if (!page) throw new Error('There is no window any more')
    for (const other of others) await other.close()
    // A closed window's messages go to the next one that opens their chat.
    await delay(500)
    await this.sendFromHome(page)
    // readWindow sees unsent rows just for the chat on screen, so they are gathered along the way,
    // with repeats that are removed at the end.
    const notSent: number[] = []
    let before = ''
    // Visiting a chat can set its waiting messages in motion, so one tour proves nothing. The loop
    // ends when two tours in a row find the same.
    for (;;) {
      // Read on the home screen itself, whose text box disappears when a chat opens.
      let atHome: number[] = []
      for (const hash of ['#/', ...this.chats().map((chat) => `#/pair?resumeSessionId=${chat}`)]) {
        await this.goTo(page, hash)
        await composerOf(page).waitFor({ timeout: 20_000 })
        await delay(1500)
        const shown = await readWindow(page)
        notSent.push(...shown['not sent'])
        if (hash === '#/') atHome = numbersIn(await composerOf(page).inputValue())
      }
      const found = { agent: readAgent(this.sessions), ...(await readWindow(page)) }
      found['home screen'].push(...atHome)
      // An unsent mark can be outdated. If 5 and 7 were marked and 5 is also in the agent's
      // history, just 7 is returned as not sent.
      const isElsewhere = (number: number) =>
        Object.entries(found).some(
          ([place, numbers]) => place !== 'not sent' && numbers.includes(number),
        )
      const now = JSON.stringify(found)
      if (now === before)
        return { ...found, 'not sent': [...new Set(notSent)].filter((one) => !isElsewhere(one)) }
      before = now
    }
  }

  end = () => this.qem.quit()
}
