import { execFileSync } from 'node:child_process'
import { chmodSync, mkdtempSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { fileURLToPath } from 'node:url'

const root = fileURLToPath(new URL('../..', import.meta.url))
const env = { LANG: 'en_US.UTF-8', LANGUAGE: 'en_US' }

/** Imports the launcher of the end-to-end tests. */
async function importHarness() {
  process.env.QEM_BUILD ??= execFileSync(process.execPath, ['scripts/build.mjs'], { cwd: root })
    .toString()
    .trim()
    .split('\n')
    .at(-1)
  const { runnerImport } = await import('vite')
  const load = async (file) => (await runnerImport(join(root, 'e2e/harness', file))).module
  const files = ['launchQem.ts', 'storedSessions.ts', 'leftovers.ts']
  return Object.assign({}, ...(await Promise.all(files.map(load))))
}

let harness
const getHarness = () => {
  harness ??= importHarness()
  return harness
}

/** Creates a folder that is removed when the measurements are over. */
async function createFolder() {
  const folder = mkdtempSync(join(tmpdir(), 'qem-bench-'))
  const { cleanUpLater } = await getHarness()
  cleanUpLater({ folder })
  return folder
}

const answer = (number) => `## Result ${number}

The command shows **three files**, of which \`notes.md\` is [the newest](https://example.com).

- notes.md
- plan.md
- report-${number}.md
`

const conversation = (messages) =>
  Array.from({ length: messages / 2 }, (_, number) => [
    `What is new in folder ${number}?`,
    answer(number),
  ]).flat()

/** Starts the application with stored chats: chat id to number of messages. */
export async function launchWithChats(chats = {}) {
  const { launchQem, storeSessions } = await getHarness()
  const home = await createFolder()
  storeSessions(
    home,
    Object.entries(chats).map(([id, messages]) => ({
      id,
      at: new Date(),
      texts: conversation(messages),
    })),
  )
  const qem = await launchQem({ home, env })
  const page = await qem.firstPage()
  await page.getByTestId('chat-input').first().waitFor()
  return { qem, page }
}

/** Starts a page with only a text box on the same desktop runtime, as the baseline. */
export async function launchMinimalPage() {
  const { launchQem } = await getHarness()
  const folder = await createFolder()
  writeFileSync(join(folder, 'package.json'), '{ "name": "minimal", "version": "1.0.0" }')
  writeFileSync(join(folder, 'page.html'), '<textarea data-testid="chat-input"></textarea>')
  const program = join(folder, 'minimal.cjs')
  const runtime = join(process.env.QEM_BUILD, 'dev/desktop.cjs')
  writeFileSync(
    program,
    `#!/usr/bin/env -S ${process.execPath} -r ${runtime}
const { app, BrowserWindow } = require('electron')
app.commandLine.appendSwitch('remote-debugging-port', process.env.PLAYWRIGHT_DEBUG_PORT)
app.whenReady().then(() => new BrowserWindow({}).loadFile(${JSON.stringify(join(folder, 'page.html'))}))
`,
  )
  chmodSync(program, 0o755)
  const qem = await launchQem({ program, env })
  return { qem, page: await qem.firstPage() }
}

/**
 * Opens a chat as a click in the list does. Resolves when its newest message shows. With `stops`
 * the page then halts at a `debugger` statement until a `watchStops` call lets it go on.
 */
export const openChat = (page, id, messages, { stops = false } = {}) =>
  page.evaluate(
    async ([id, newest, stops]) => {
      location.hash = `#/pair?resumeSessionId=${id}`
      // Cached, because repeated searches of the whole page would count as the chat's work.
      let chat
      const shows = () => {
        chat ??= document.querySelector(`[data-session-id="${id}"]`)
        const rows = chat?.querySelectorAll('[data-testid=message-container]') ?? []
        return [...rows].at(-1)?.textContent.includes(newest)
      }
      while (!shows()) await new Promise((resolve) => setTimeout(resolve, 50))
      // biome-ignore lint/suspicious/noDebugger: nothing else halts a page without using the processor
      if (stops) debugger
    },
    [id, `Result ${messages / 2 - 1}`, stops],
  )
