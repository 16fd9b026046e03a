import { createHash } from 'node:crypto'
import { chmodSync, readFileSync, writeFileSync } from 'node:fs'
import { request } from 'node:https'
import { createRequire } from 'node:module'
import { join } from 'node:path'
import type { TLSSocket } from 'node:tls'
import { vi } from 'vitest'
import type { Logger } from '../log'
import { testFolder } from '../testFolder'
import type { CertificateTrustStore } from './certificates/certificateTrustStore'
import type { ReadinessFetch } from './waitForBackendReadiness'

/** Script for `useTestBackend`: a server with its own self-signed certificate. */
export const goodBackend = `
  const { generate } = require(${JSON.stringify(createRequire(import.meta.url).resolve('selfsigned'))})
  const { X509Certificate } = require('node:crypto')
  const port = process.argv[process.argv.indexOf('--port') + 1]
  const printFingerprint = (text) => process.stdout.write('QEMD_CERT_FINGERPRINT=' + text + '\\n')
  const serve = generate([{ name: 'commonName', value: 'qem' }]).then(({ private: key, cert }) => {
    const server = require('node:https').createServer({ key, cert }, (request, response) => response.end('ok'))
    const listening = new Promise((resolve) => server.listen(port, '127.0.0.1', resolve))
    return listening.then(() => new X509Certificate(cert).fingerprint256)
  })`

/** Makes this script the backend program for the current test. Returns a folder for its files. */
export function useTestBackend(lines: string): string {
  const folder = testFolder()
  const program = join(folder, 'qem')
  const record = `require('node:fs').writeFileSync(${JSON.stringify(join(folder, 'start.json'))},
    JSON.stringify({ pid: process.pid, args: process.argv.slice(2), dir: process.cwd(), env: process.env }))`
  writeFileSync(program, `#!${process.execPath}\n${lines}\n${record}\n`)
  chmodSync(program, 0o755)
  vi.stubEnv('QEM_BINARY', program)
  return folder
}

interface RecordedStart {
  pid: number
  args: string[]
  dir: string
  env: Record<string, string>
}

export const recordedStart = (folder: string): RecordedStart =>
  JSON.parse(readFileSync(join(folder, 'start.json'), 'utf8'))

/** Logger that collects its lines for a test. */
export function recordingLogger(): Logger & { text: () => string } {
  const lines: string[] = []
  const write = (...parts: unknown[]) => {
    lines.push(
      parts.map((part) => (part instanceof Error ? part.stack : JSON.stringify(part))).join(' '),
    )
  }
  return { info: write, warn: write, error: write, debug: write, text: () => lines.join('\n') }
}

/** Fetches over TLS as browsing sessions do, with the trust store deciding on certificates. */
export const fetchTrustedBy =
  (trustStore: CertificateTrustStore): ReadinessFetch =>
  (url, { signal }) =>
    new Promise((resolve, reject) => {
      const sent = request(
        url,
        { signal, agent: false, rejectUnauthorized: false },
        async (response) => {
          const { raw } = (response.socket as TLSSocket).getPeerCertificate()
          const fingerprint = `sha256/${createHash('sha256').update(raw).digest('base64')}`
          response.resume()
          if (await trustStore.verifyHostFingerprint('127.0.0.1', fingerprint)) {
            resolve({ ok: response.statusCode === 200 })
          } else reject(new Error('ERR_CERT_AUTHORITY_INVALID'))
        },
      )
      sent.on('error', reject).end()
    })
