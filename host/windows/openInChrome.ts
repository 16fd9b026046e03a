import { spawn } from 'node:child_process'
import { existsSync } from 'node:fs'
import { join } from 'node:path'
import { log } from '../log'
import { webAddress } from '../webAddress'

/** Opens a web page in Chrome. On Linux, where Chrome's path is unknown, in the default browser. */
export function openInChrome(link: string): void {
  const address = webAddress(link)
  if (!address) {
    log.error('Invalid URL protocol. Only HTTP and HTTPS are allowed.')
    return
  }
  const [program, ...args] = browserCommand(address.href)
  const browser = spawn(program, args, { detached: true, stdio: 'ignore' })
  browser.on('error', (error) => log.error('Error opening URL in browser:', error))
  browser.on('exit', (code) => {
    if (code) log.error('Error opening URL in browser:', `${program} ended with code ${code}`)
  })
  browser.unref()
}

function browserCommand(href: string): [program: string, ...args: string[]] {
  if (process.platform === 'darwin') return ['open', '-a', 'Google Chrome', href]
  if (process.platform === 'win32') return [findChromeOnWindows(), href]
  return ['xdg-open', href]
}

/** Path of Chrome. Don't start it through cmd.exe, which could run parts of a link as commands. */
function findChromeOnWindows(): string {
  const { ProgramFiles, LOCALAPPDATA } = process.env
  const places = [ProgramFiles, process.env['ProgramFiles(x86)'], LOCALAPPDATA]
    .filter((folder) => folder !== undefined)
    .map((folder) => join(folder, 'Google', 'Chrome', 'Application', 'chrome.exe'))
  return places.find((path) => existsSync(path)) ?? 'chrome.exe'
}
