/*
 * Plays a user who sends numbered messages in several windows while connections break, agents end
 * and the whole application is killed. start prepares a temporary folder and launches the
 * application on it, doSomething then carries out weighted random actions, and findMessages closes
 * all windows but one and tells where each number ended up. The sets given and refused record
 * which numbers may be absent, to be held against numbers(). Actions run one after another, except
 * that endAgent closes its window later in the background.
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

const mostWindows = 3
/**
 * From six chats on, openHome opens an existing chat instead and writeFirst does nothing, which
 * limits what findMessages has to visit.
 */
const mostChats = 6
/** Time in which what a user has written gets onto the disk. */
const storingMs = 2000

/**
 * The first answer repeats its sentence twelve times with a pause, which leaves time to stop the
 * turn or queue messages behind it. write asks for it with "Answer slowly".
 */
const scenario = `
- when: slowly
  steps: [{ say: { text: "${'A word and another. '.repeat(12)}", pause: 100 } }]
- when: ''
  steps: [{ say: "I have read it." }]
`

/** The steps of a row in words, for a report of what went wrong. */
interface Step {
  at: number
  text: string
}

type Action = (page: Page, name: string) => Promise<void>
/**
 * pick draws evenly from the finished list, so repetition sets the weight: write fills 40 of 110
 * places, about 36 percent of the draws.
 */
const often = (times: number, action: Action) => Array.from({ length: times }, () => action)

/** Somebody who writes numbered messages, and to whom everything happens at once. */
export class RandomUser {
  /** Messages that the user took back: an edit has replaced them, or the agent has forgotten them. */
  readonly given = new Set<number>()
  /** Edits that no window has taken so far: under a running turn they change nothing. */
  readonly refused = new Set<number>()
  /**
   * The highest number handed out. write and edit raise it before use, so numbers start at 1 and
   * none is handed out twice.
   */
  private count = 0
  /**
   * Raised by note but not by tell. doSomething compares it to learn whether an action got
   * anywhere.
   */
  private actionsDone = 0
  private readonly steps: Step[] = []
  /**
   * Windows whose agent was ended and that close a few seconds later. windows() leaves them out,
   * so no action picks one in between.
   */
  private readonly dying = new Set<Page>()
  private readonly startedAt = Date.now()
  /** Where the agent keeps its chats. */
  private readonly sessions: string

  private constructor(
    private readonly random: () => number,
    private qem: Qem,
    private readonly restart: () => Promise<Qem>,
    private readonly folder: string,
  ) {
    this.sessions = join(folder, 'data', 'sessions')
  }

  static async start(random: () => number): Promise<RandomUser> {
    const folder = mkdtempSync(join(tmpdir(), 'qem-faults-'))
    cleanUpLater({ folder })
    const home = join(folder, 'home')
    for (const name of ['agents', 'home']) mkdirSync(join(folder, name))
    writeFileSync(join(folder, 'scenario.yaml'), scenario)
    const shakyAgent = fileURLToPath(new URL('shakyAgent.mjs', import.meta.url))
    const program = join(folder, 'qem')
    // exec replaces the shell with Node under the same process id, so signals sent to that id
    // reach Node itself.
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
    // Also serves as restart in killAll: env and home stay the same, so the next start finds what
    // the killed one had stored.
    const launch = async () => {
      const qem = await launchQem({ env, home })
      await composerOf(await qem.firstPage()).waitFor()
      return qem
    }
    return new RandomUser(random, await launch(), launch, folder)
  }

  numbers = () => Array.from({ length: this.count }, (_, index) => index + 1)

  /** What happened, in all or from shortly before a message on. */
  history(number?: number): string[] {
    // A message first named at index 10 gives the log from index 7 on. If it isn't found, -1 - 3
    // is raised to 0 and the whole log comes back. The full stop in nameOf keeps Message 1 from
    // matching Message 12.
    const first = this.steps.findIndex(({ text }) => number && text.includes(nameOf(number)))
    const steps = number ? this.steps.slice(Math.max(0, first - 3)) : this.steps
    return steps.map(({ at, text }) => `${(at / 1000).toFixed(2)} ${text}`)
  }

  private tell(text: string) {
    this.steps.push({ at: Date.now() - this.startedAt, text })
  }

  private note(text: string) {
    this.actionsDone += 1
    this.tell(text)
  }

  private pick<Item>(items: readonly Item[]): Item | undefined {
    return items[Math.floor(this.random() * items.length)]
  }

  private async windows(): Promise<Page[]> {
    return (await this.qem.pages()).filter((page) => !page.isClosed() && !this.dying.has(page))
  }

  /** Each as often as it is likely. */
  private readonly actions = [
    ...often(40, this.write),
    ...often(10, this.changeChat),
    ...often(6, this.openHome),
    ...often(6, this.writeFirst),
    ...often(6, this.correct),
    ...often(5, this.stop),
    ...often(7, this.sendNow),
    ...often(5, this.edit),
    ...often(8, this.breakConnection),
    ...often(6, this.reload),
    ...often(3, this.openWindow),
    ...often(3, this.closeWindow),
    ...often(2, this.endAgent),
    ...often(1, this.forgetSession),
    ...often(2, this.killAll),
  ]

  async doSomething(): Promise<void> {
    const before = this.actionsDone
    // What isn't there when the user wants to press it can't be pressed; then it's something else.
    while (this.actionsDone === before) {
      const page = this.pick(await this.windows())
      const action = this.pick(this.actions)
      if (!page || !action) continue
      const name = this.nameWindow(page)
      // Runs whenever the page stores its queues, also during later actions. A number seen there
      // has been taken by a window, so it is no longer refused.
      const onChange = (kept: string, numbers: number[]) => {
        this.tell(`  ${name} keeps ${kept}`)
        for (const number of numbers) this.refused.delete(number)
      }
      // Repeated before each action, since a reload drops the hook in the page. If it fails, the
      // action goes ahead without it.
      await followQueue(page, onChange).catch(() => {})
      // The list holds bare methods, so this has to be passed in. Errors are dropped because
      // actionsDone decides: an action that fails before its note leads to another try, one that
      // fails after it counts as done.
      await action.call(this, page, name).catch(() => {})
    }
  }

  private readonly names = new Map<Page, string>()
  private nameWindow(page: Page): string {
    const name = this.names.get(page) ?? `window ${this.names.size + 1}`
    this.names.set(page, name)
    return name
  }

  private readonly quick = { timeout: 3000 }

  private async write(page: Page, name: string) {
    const box = composerOf(page)
    if (!(await box.isVisible())) return
    const left = await box.inputValue(this.quick)
    if (left) {
      // Leftover text is about to be sent after all, so its numbers may no longer be missing.
      for (const number of numbersIn(left)) this.given.delete(number)
      await box.press('Enter', this.quick)
      return this.note(`${name}: Enter again for "${left}"`)
    }
    this.count += 1
    this.wroteAt = Date.now()
    const text = `${nameOf(this.count)}${this.random() < 0.4 ? ' Answer slowly' : ''}`
    // The query stands behind the #, where URL.searchParams doesn't see it:
    // #/pair?resumeSessionId=abc gives abc, an address without a query gives home.
    const where = new URLSearchParams(page.url().split('?')[1]).get('resumeSessionId') ?? 'home'
    this.note(`${name}: writes "${text}" in ${where}`)
    const number = this.count
    try {
      // Behind what a closed window may have left there in this very moment.
      await box.press('Control+End', this.quick)
      await page.keyboard.insertText(text)
      // insertText types into whatever has the focus, so the box is read back before Enter.
      const written = await box.inputValue(this.quick)
      if (!written.includes(text)) throw new Error('Another chat came on screen meanwhile')
      await box.press('Enter', this.quick)
    } catch {
      this.note(`${name}: could not write ${nameOf(number)}`)
      this.given.add(number)
    }
  }

  private chats = () => listChats(this.sessions)

  private async goTo(page: Page, hash: string) {
    // A page that has only begun to load wouldn't hear of it.
    await page.getByRole('button').first().waitFor({ timeout: 10_000 })
    await page.evaluate((address) => {
      location.hash = address
    }, hash)
  }

  private async changeChat(page: Page, name: string) {
    const chat = this.pick(this.chats())
    if (!chat) return
    this.note(`${name}: opens chat ${chat}`)
    await this.goTo(page, `#/pair?resumeSessionId=${chat}`)
  }

  private async openHome(page: Page, name: string) {
    if (this.chats().length >= mostChats) return this.changeChat(page, name)
    this.note(`${name}: opens the home screen`)
    await this.goTo(page, '#/')
  }

  /** Writes the first message of a chat and doesn't wait for what becomes of it. */
  private async writeFirst(page: Page, name: string) {
    if (this.chats().length >= mostChats) return
    await this.goTo(page, '#/')
    await composerOf(page).waitFor(this.quick)
    await this.write(page, name)
    await delay(600 * this.random())
    const leave = this.pick([this.changeChat, this.reload, this.showSettings])
    await leave?.call(this, page, name)
  }

  private async showSettings(page: Page, name: string) {
    this.note(`${name}: opens the settings`)
    await this.goTo(page, '#/settings')
  }

  private async press(page: Page, label: string) {
    const button = page.getByRole('button', { name: label, exact: true }).filter({ visible: true })
    // Fails at once instead of waiting out the timeout. In stop and sendNow that comes before the
    // note, so doSomething tries something else.
    if ((await button.count()) === 0) throw new Error(`There is no button "${label}"`)
    await button.first().click(this.quick)
  }

  private async stop(page: Page, name: string) {
    await this.press(page, 'Stop')
    this.note(`${name}: stops the turn`)
  }

  private async sendNow(page: Page, name: string) {
    await this.press(page, 'Send this message now')
    this.note(`${name}: sends the queued message now`)
  }

  /** Changes a queued message. Its number stays, whatever becomes of the change. */
  private async correct(page: Page, name: string) {
    const expand = page.getByRole('button', { name: 'Expand queue' }).filter({ visible: true })
    if (await expand.count()) await expand.click(this.quick)
    const waiting = page.getByTitle(/Click to edit/).filter({ visible: true })
    const count = await waiting.count()
    if (count === 0) return
    const message = waiting.nth(Math.floor(this.random() * count))
    const text = await message.innerText(this.quick)
    await message.click(this.quick)
    this.note(`${name}: corrects the queued "${text}"`)
    this.wroteAt = Date.now()
    const editor = page.getByRole('textbox', { name: text, exact: true })
    // The number stays readable: "Message 5." becomes "Message 5. Corrected.", in which numbersIn
    // still finds 5.
    await editor.fill(`${text} Corrected.`, this.quick)
    await delay(1000 * this.random())
    const end = this.pick(['Save', 'Cancel', 'Collapse queue']) ?? 'Save'
    await this.press(page, end)
    this.note(`${name}: ends the correction by "${end}"`)
  }

  private async edit(page: Page, name: string) {
    const rows = page.locator('[data-message-role=user]').filter({ visible: true })
    const row = rows.last()
    if ((await rows.count()) === 0) return
    const text = await row.innerText(this.quick)
    await row.hover(this.quick)
    await row.getByRole('button', { name: /^Edit message: / }).click(this.quick)
    const [old = 0] = numbersIn(text)
    this.count += 1
    const number = this.count
    this.note(`${name}: edits Message ${old}. into ${nameOf(number)}`)
    const chat = new URLSearchParams(page.url().split('?')[1]).get('resumeSessionId') ?? ''
    const editor = page.getByRole('textbox', { name: 'Edit message content' })
    try {
      await editor.fill(nameOf(number), this.quick)
      // Added before the click, since the page may report the stored edit while the button is
      // being pressed, and onChange can remove only what is already here.
      this.refused.add(number)
      // All that came after it goes with it, some perhaps from another window.
      const shown = numbersIn((await rows.allInnerTexts()).join())
      // Collected before the edit takes the messages away. With old 4, a list of 2, 4, 5, 7 gives
      // up 4, 5 and 7. The agent's history adds what this window doesn't show.
      for (const list of [shown, readAgent(this.sessions, chat)])
        if (list.includes(old)) for (const cut of list.slice(list.indexOf(old))) this.given.add(cut)
      await this.press(page, 'Edit message in place')
      // The editor going away is the sign of success; if it is still there after 5 seconds, the
      // edit counts as failed.
      await editor.waitFor({ state: 'detached', timeout: 5000 })
    } catch {
      this.note(`${name}: could not edit into ${nameOf(number)}`)
      this.given.add(number)
      await this.press(page, 'Cancel').catch(() => {})
    }
  }

  /**
   * The page's address names a port, and the file of that name in agents holds the process id.
   */
  private async agentOf(page: Page): Promise<number> {
    const address = await page.evaluate(() => hostBridge.getAcpUrl())
    const port = new URL(address ?? '').port
    return Number(readFileSync(join(this.folder, 'agents', port), 'utf8'))
  }

  private async breakConnection(page: Page, name: string) {
    process.kill(await this.agentOf(page), 'SIGUSR2')
    this.note(`${name}: the connection breaks`)
  }

  private async reload(page: Page, name: string) {
    this.note(`${name}: reloads`)
    // With commit this returns once the new document starts to arrive, so the next action may meet
    // a page that is still loading.
    await page.reload({ waitUntil: 'commit', timeout: 10_000 })
  }

  private async openWindow(_page?: Page) {
    const before = await this.windows()
    if (before.length >= mostWindows) return
    await this.qem.act('menu', 'File', 'New Chat Window')
    const isNew = (page: Page) => !before.includes(page) && !this.dying.has(page)
    const opened = await this.qem.waitForPage(isNew)
    this.note(`${this.nameWindow(opened)}: opens`)
  }

  private async closeWindow(page: Page, name: string) {
    if ((await this.windows()).length < 2) return
    this.note(`${name}: closes`)
    await page.close()
  }

  /** The window tells its user to close it. */
  private async endAgent(page: Page, name: string) {
    const agent = await this.agentOf(page)
    if ((await this.windows()).length < 2) {
      await this.openWindow()
      if ((await this.windows()).length < 2) return
    }
    process.kill(agent, 'SIGHUP')
    this.note(`${name}: its agent ends`)
    this.dying.add(page)
    // Not awaited, so other actions go on during these 1 to 4 seconds. killAll may have ended the
    // page by then, hence the ignored error.
    void delay(1000 + 3000 * this.random()).then(() => {
      this.note(`${name}: closes, as its agent has ended`)
      return page.close().catch(() => {})
    })
  }

  private wroteAt = 0
  private async killAll() {
    // If something was written 500 ms ago, 1500 ms remain of storingMs, plus up to 3 seconds at
    // random. A kill before that could lose text that had not been stored yet.
    await delay(Math.max(0, this.wroteAt + storingMs - Date.now()) + 3000 * this.random())
    await this.qem.kill()
    this.note('everything is killed')
    this.qem = await this.restart()
    this.tell('it starts again')
  }

  private async forgetSession() {
    const chat = this.pick(this.chats())
    if (!chat) return
    const file = (type: string) => join(this.sessions, `${chat}.${type}`)
    // Has to be read before the files go, as readAgent takes the numbers from the jsonl file.
    for (const number of readAgent(this.sessions, chat)) this.given.add(number)
    rmSync(file('json'), { force: true })
    rmSync(file('jsonl'), { force: true })
    this.note(`the agent forgets chat ${chat}`)
  }

  /** Sends what waits on the home screen, as only the user does that. */
  private async sendFromHome(page: Page) {
    // Each round sends one thing, the text box before the queue, then looks again until both are
    // empty.
    for (;;) {
      await openHome(page)
      await delay(1500)
      const box = composerOf(page)
      const text = await box.inputValue()
      const queued = page.getByRole('button', { name: 'Send this message now' })
      if (text) await box.press('Enter')
      else if (await queued.isVisible()) await queued.click()
      else return
      this.tell(`sends ${text || 'what is queued'} from the home screen`)
      await page.waitForURL(/resumeSessionId/)
    }
  }

  /** Waits until nothing happens any more, with every chat opened once. */
  async findMessages(): Promise<Places> {
    await delay(5000)
    const [page, ...others] = await this.windows()
    if (!page) throw new Error('There is no window any more')
    for (const other of others) await other.close()
    // A closed window's messages go to the next one that opens their chat.
    await delay(500)
    await this.sendFromHome(page)
    // Gathered over all chats and rounds, because readWindow sees unsent rows just for the chat on
    // screen.
    const notSent: number[] = []
    let before = ''
    // Opening a chat can make messages move, so the tour is repeated until two rounds in a row
    // give the same result.
    for (;;) {
      // Its text box goes away when a chat is opened.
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
      // A message marked as unsent is left out if its number turns up in another place: 5, 5, 7
      // with 5 at the agent leaves 7.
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
