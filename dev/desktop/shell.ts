import { spawn } from 'node:child_process'
import { existsSync } from 'node:fs'
import type { Shell } from 'electron'
import { hasDisplay } from './chromium'
import { trace } from './trace'

/** Opens something on the developer's own desktop, but never during a test with a trace. */
function open(target: string): void {
  if (!hasDisplay || process.env.DESKTOP_TRACE) return
  const program = process.platform === 'darwin' ? 'open' : 'xdg-open'
  spawn(program, [target], { stdio: 'ignore', detached: true })
    .on('error', () => {})
    .unref()
}

export const shell = {
  async openExternal(url: string): Promise<void> {
    trace('shell.openExternal', url)
    open(url)
  },
  async openPath(path: string): Promise<string> {
    trace('shell.openPath', path)
    if (!existsSync(path)) return 'Path does not exist'
    open(path)
    return ''
  },
  showItemInFolder(path: string): void {
    trace('shell.showItemInFolder', path)
  },
} satisfies Partial<Shell>
