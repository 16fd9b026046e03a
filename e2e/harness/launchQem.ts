import { mkdtempSync, readFileSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { setTimeout as delay } from 'node:timers/promises'
import { fileURLToPath } from 'node:url'
import { stripVTControlCharacters } from 'node:util'
import { type Browser, chromium, type Page } from 'playwright-core'
import type { Actions } from '../../dev/desktop/control'
import { pickFreeLoopbackPort } from '../../host/backend/freePort'
import { cleanUpLater } from './leftovers'
import { ProcessGroup } from './processGroup'

const root = fileURLToPath(new URL('../..', import.meta.url))
const onElectron = process.env.QEM_RUNTIME === 'electron'
/** The production build under test. */
const built = process.env.QEM_BUILD ?? ''
const timeoutMs = 60_000

interface LaunchOptions {
  args?: string[]
  env?: Record<string, string>
  /** A home folder to reuse in several starts. By default each start gets a temporary one. */
  home?: string
  /** Starts through `npm start`, as a developer does. */
  throughNpm?: boolean
  /** Path of a packaged application's program. Runs with the home folder as working directory. */
  program?: string
}

/** A native effect, such as `{ call: 'shell.openExternal', args: [url] }`. */
interface DesktopCall {
  call: string
  args: unknown[]
}

/** Starts the application without a display, in a home folder of its own. */
export async function launchQem(options: LaunchOptions = {}): Promise<Qem> {
  // Not one that the application could pick for its backend before Chromium takes it, nor port
  // 10080, which `fetch` refuses.
  return new Qem(options, await pickFreeLoopbackPort(11_000))
}

export class Qem {
  readonly home: string
  readonly userData: string
  /** Resolves to the exit code. */
  readonly ended: Promise<number | null>

  private readonly application: ProcessGroup
  private readonly program: string | undefined
  private readonly env: NodeJS.ProcessEnv
  private readonly traceFile: string
  private readonly answersFile: string
  private browser: Browser | undefined
  /** Errors that the pages wrote to their consoles. */
  private readonly pageErrors: string[] = []

  constructor(
    { args = [], env = {}, home, throughNpm = false, program }: LaunchOptions,
    private readonly port: number,
  ) {
    this.home = home ?? mkdtempSync(join(tmpdir(), 'qem-'))
    this.userData = join(this.home, '.config', 'Qem')
    this.traceFile = join(this.home, 'desktop-trace')
    this.answersFile = join(this.home, 'desktop-answers')
    writeFileSync(this.traceFile, '')
    writeFileSync(this.answersFile, '{}')
    this.env = {
      ...(!program && { QEM_BINARY: join(built, 'dev', 'qem') }),
      ...process.env,
      // Without QEM_BUILD, `npm start` serves the page from its sources.
      ...(throughNpm && { QEM_BUILD: '' }),
      HOME: this.home,
      XDG_CONFIG_HOME: join(this.home, '.config'),
      ...(onElectron && { QEM_USER_DATA: this.userData }),
      QEM_RUNTIME: onElectron ? 'electron' : 'chromium',
      // Without a display the desktop is simulated: X11 without a name, unless a test chooses another.
      ...(onElectron
        ? {}
        : { DISPLAY: '', WAYLAND_DISPLAY: '', XDG_SESSION_TYPE: '', XDG_CURRENT_DESKTOP: '' }),
      ENABLE_PLAYWRIGHT: '1',
      PLAYWRIGHT_DEBUG_PORT: String(port),
      DESKTOP_TRACE: this.traceFile,
      DESKTOP_ANSWERS: this.answersFile,
      ...env,
    }
    this.program = program
    this.application = throughNpm
      ? new ProcessGroup('npm', ['start', '--', ...args], root, this.env)
      : this.start(args)
    this.ended = this.application.ended
    if (!home) cleanUpLater({ folder: this.home })
  }

  private start(args: string[]): ProcessGroup {
    if (this.program) return new ProcessGroup(this.program, args, this.home, this.env)
    const program = onElectron
      ? ['scripts/start.mjs']
      : ['-r', join(built, 'dev', 'desktop.cjs'), join(built, 'host', 'main.cjs')]
    return new ProcessGroup(process.execPath, [...program, ...args], root, this.env)
  }

  /** Starts the application again while this one runs. Resolves to the new process's exit code. */
  secondStart(args: string[] = []): Promise<number | null> {
    return this.start(args).ended
  }

  async pages(): Promise<Page[]> {
    if (!this.browser?.isConnected()) {
      const address = `http://127.0.0.1:${this.port}`
      const answers = () => fetch(`${address}/json/version`).then(Boolean, () => false)
      await this.waitFor('the debugging port', answers)
      this.browser = await chromium.connectOverCDP(address)
      for (const context of this.browser.contexts()) {
        context.setDefaultTimeout(timeoutMs)
        context.on('console', (message) => {
          if (message.type() === 'error') this.pageErrors.push(message.text())
        })
      }
    }
    const pages = this.browser.contexts().flatMap((context) => context.pages())
    return pages.filter((page) => page.url() !== 'about:blank')
  }

  waitForPage(matches: (page: Page) => boolean | Promise<boolean>): Promise<Page> {
    return this.waitFor('a page', async () => {
      for (const page of await this.pages()) if (await matches(page)) return page
      return undefined
    })
  }

  firstPage(): Promise<Page> {
    return this.waitForPage(() => true)
  }

  /** Polls until `look` returns something. Throws at once when the application has ended. */
  async waitFor<Value>(
    what: string,
    look: () => Promise<Value> | Value,
  ): Promise<NonNullable<Value>> {
    const deadline = Date.now() + timeoutMs
    while (Date.now() < deadline) {
      const found = await look()
      if (found) return found
      if (!this.application.isRunning()) break
      await delay(50)
    }
    const written = [this.log(), ...this.pageErrors].join('\n')
    throw new Error(`Waited in vain for ${what}. The application wrote:\n${written}`)
  }

  /** Native effects so far, such as dialogs and notifications. */
  trace(): DesktopCall[] {
    return this.traceLines().filter((line) => line.call)
  }

  private traceLines() {
    const lines = readFileSync(this.traceFile, 'utf8').split('\n').filter(Boolean)
    return lines.map((line) => JSON.parse(line))
  }

  /** Prepares the answer to a dialog with this title or message: a button, or paths. */
  answer(dialog: string, answer: string | string[]): void {
    const answers = JSON.parse(readFileSync(this.answersFile, 'utf8'))
    writeFileSync(this.answersFile, JSON.stringify({ ...answers, [dialog]: answer }))
  }

  /** Triggers what happens outside the pages, such as `act('menu', 'File', 'New Chat')`. */
  async act<Name extends keyof Actions>(
    name: Name,
    ...args: Parameters<Actions[Name]>
  ): Promise<ReturnType<Actions[Name]>> {
    if (onElectron) throw new Error(`Electron offers no way to "${name}" from outside.`)
    const { control } = await this.waitFor('the desktop', () =>
      this.traceLines().findLast((line) => line.control),
    )
    const answer = await fetch(control, { method: 'POST', body: JSON.stringify([name, ...args]) })
    if (!answer.ok) throw new Error(await answer.text())
    return answer.json()
  }

  /** The application's terminal output, including its log, without colours. */
  log(): string {
    return stripVTControlCharacters(this.application.output)
  }

  /** Whether any process of the application runs, including one that it restarted. */
  isRunning(): boolean {
    return this.application.isRunning()
  }

  /** Process ids of the application's agent backends. */
  backendPids(): number[] {
    return this.application.find(/ serve (--tls )?--platform desktop /)
  }

  /** Kills all processes of the application at once, so that none can react. */
  kill = (): Promise<void> => this.application.kill()

  /** Quits the application gracefully. Resolves to the exit code. */
  async quit(): Promise<number | null> {
    await this.browser?.close()
    this.application.leader.kill('SIGTERM')
    const timeout = delay(timeoutMs, undefined, { ref: false }).then(() => {
      throw new Error(`Qem did not quit. It wrote:\n${this.log()}`)
    })
    return Promise.race([this.ended, timeout])
  }
}
