import { rmSync } from 'node:fs'
import { join } from 'node:path'
import type { McpAppRecord } from '../../../protocol/records/apps'
import { namesIn, readText, writeText } from '../state/files'
import { dataFolder } from '../state/folders'

const folder = join(dataFolder, 'apps')

export const appUri = (name: string) => `ui://apps/${encodeURIComponent(name)}`

function appPath(name: string): string {
  if (!/^[\w][\w .-]*$/.test(name)) throw new Error(`An app can't be named "${name}"`)
  return join(folder, `${name}.html`)
}

export function listApps(): McpAppRecord[] {
  return appNames().map((name) => {
    const text = readApp(name)
    return {
      name,
      uri: appUri(name),
      description: /<meta name="description" content="([^"]*)"/i.exec(text)?.[1],
      mcpServers: ['apps'],
      text,
      deletable: true,
    }
  })
}

const appNames = (): string[] =>
  namesIn(folder).flatMap((file) => /^(.+)\.html$/.exec(file)?.[1] ?? [])

export function readApp(name: string): string {
  const html = readText(appPath(name))
  if (html === undefined) throw new Error(`There is no app "${name}"`)
  return html
}

/** Reads the hosts that an app may connect to: `<meta name="connect-domains" content="…">`. */
export function appDomains(html: string): string[] {
  const domains = /<meta name="connect-domains" content="([^"]*)"/i.exec(html)?.[1] ?? ''
  return domains.split(/\s+/).filter(Boolean)
}

export const saveApp = (name: string, html: string): void => writeText(appPath(name), html)

/** Saves an app under the title of its HTML page. */
export function importApp(html: string): void {
  const title = /<title>([^<]+)<\/title>/i.exec(html)?.[1]?.trim()
  if (!title) throw new Error('The file is no app: it has no title')
  saveApp(title.replace(/[^\w .-]+/g, '-'), html)
}

export function deleteApp(name: string): void {
  readApp(name)
  rmSync(appPath(name))
}
