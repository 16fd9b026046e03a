/*
 * Serves a manifest with download addresses and checksums, and the files behind those addresses.
 * The manifest copies its own query into each address, so a download follows the same settings as
 * the manifest request, and nothing is remembered between the two. Files are made from the version
 * when asked for, or read from the path in the build parameter.
 */
import { createHash } from 'node:crypto'
import { readFileSync } from 'node:fs'
import type { ServerResponse } from 'node:http'
import { setTimeout } from 'node:timers/promises'
import type { Platform } from '../platform'
import { releasedProgram, toolArchive } from './releaseFiles'

const manifestPath = '/qem/release.json'

/** The release server. README.md lists the query parameters that change its answers. */
export const releaseSite: Platform = {
  name: 'releases',
  port: 4801,
  environment: (address) => ({ QEM_RELEASE_MANIFEST: `${address}${manifestPath}?seconds=10` }),
  answer(request, response) {
    // The host that the client used becomes the base of the addresses in the manifest, so that
    // they lead back to this server.
    const url = new URL(request.url ?? '/', `http://${request.headers.host}`)
    const fault = url.searchParams.get('fault')
    if (url.pathname === manifestPath) {
      if (fault === 'down') return response.writeHead(503).end()
      response.setHeader('Content-Type', 'application/json')
      return response.end(JSON.stringify({ data: { value: manifest(url) } }))
    }
    const file = fault === 'missing' ? undefined : releasedFile(url)
    if (!file) return response.writeHead(404).end()
    if (fault === 'moved') {
      // Without this the redirect would lead to itself for ever. The second request finds no fault
      // and gets the file.
      url.searchParams.delete('fault')
      return response.writeHead(302, { Location: url.href }).end()
    }
    if (fault === 'insecure') {
      return response.writeHead(302, { Location: `http://mirror.example${url.pathname}` }).end()
    }
    const seconds = Number(url.searchParams.get('seconds'))
    // Sending goes on after this method has returned. If it fails, the headers may be out already,
    // so the connection is closed instead of a status being sent.
    send(file, response, seconds, fault === 'cut').catch(() => response.destroy())
  },
}

const versionOf = (url: URL) => url.searchParams.get('version') ?? '99.0.0'

function manifest(site: URL): object {
  const version = versionOf(site)
  const file = (name: string) => {
    const url = new URL(`/qem/${encodeURIComponent(name)}`, site)
    url.search = site.search
    // Fixes the version in the address even when the manifest request named none, so that the
    // checksum and the later download speak of the same file.
    url.searchParams.set('version', version)
    url.searchParams.delete('t')
    // The checksum is taken from what releasedFile returns for this very address, so it has to
    // return the same bytes again when the download comes. With the checksum fault nothing is
    // looked up, and the sum does not match the file.
    const content = site.searchParams.get('fault') === 'checksum' ? undefined : releasedFile(url)
    const sha256 = createHash('sha256')
      .update(content ?? '')
      .digest('hex')
    return { url: url.href, sha256 }
  }
  const tool = file('qem-cli.tar.gz')
  return {
    version,
    macArm: file(`Qem-${version}-arm64.dmg`),
    macIntel: file(`Qem-${version}-x64.dmg`),
    windowsX64: file(`Qem-${version}-x64.exe`),
    ubuntuX64: file(`Qem-${version}.AppImage`),
    changeLog: {
      en: { title: `Qem ${version}`, content: ['A release to try updates with'] },
    },
    cli: { version, macArm: tool, macIntel: tool, linuxX64: tool },
  }
}

function releasedFile(url: URL): Buffer | undefined {
  if (!url.pathname.startsWith('/qem/')) return undefined
  const version = versionOf(url)
  // Comes before the build parameter is read, so a build replaces the installers but not the
  // command-line archive.
  if (url.pathname.endsWith('.tar.gz')) return toolArchive(version)
  const build = url.searchParams.get('build')
  return build ? readFileSync(build) : releasedProgram(version)
}

async function send(file: Buffer, response: ServerResponse, seconds: number, cut: boolean) {
  response.writeHead(200, { 'Content-Length': file.length })
  const steps = 50
  const step = Math.ceil(file.length / steps)
  // For a file of 3,000,000 bytes a step is 60,000, and a cut download stops at 2,940,000. The
  // Content-Length still announces the full size, which lets the client notice the loss.
  const end = cut ? file.length - step : file.length
  for (let sent = 0; sent < end && !response.destroyed; sent += step) {
    const part = file.subarray(sent, sent + step)
    await new Promise((resolve) => response.write(part, resolve))
    await setTimeout((seconds * 1000) / steps)
  }
  if (cut) response.destroy()
  else response.end()
}
