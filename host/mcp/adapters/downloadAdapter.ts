import { promisify } from 'node:util'
import { gunzip, type ZlibOptions } from 'node:zlib'
import { z } from 'zod'
import type { McpAdapterRequest } from '../../../bridge/records/backend'
import { callServer } from '../../web/callServer'
import { requireSecure } from '../../web/requireSecure'
import { isSafeTarPath, readTarEntries, type TarEntry } from './tar'

const downloadMs = 60_000
/** Size limits against faulty or malicious packages; real adapters are small scripts. */
const maxPackedBytes = 32 * 2 ** 20
const maxUnpackedBytes = 128 * 2 ** 20

/**
 * Downloads an adapter and checks its files before any is written to disk. The address must be
 * secure, on this computer, or on the server that the user is signed in to.
 */
export async function downloadAdapter(
  request: McpAdapterRequest,
  signedInServer?: string,
): Promise<TarEntry[]> {
  const { url } = request
  const signal = AbortSignal.timeout(downloadMs)
  let packed: Buffer
  try {
    const checkAddress = requireSecure(signedInServer)
    const answer = await callServer(url, { signal, checkAddress, maxBytes: maxPackedBytes })
    if (!answer.ok) throw new Error(`HTTP ${answer.status} downloading ${url}`)
    packed = answer.body
  } catch (error) {
    if (signal.aborted) throw new Error(`Downloading ${url} took too long`)
    throw error
  }
  const files = readTarEntries(await unpack(packed, { maxOutputLength: maxUnpackedBytes }))
  checkFiles(files, request)
  return files
}

const unpack = promisify<Buffer, ZlibOptions, Buffer>(gunzip)

const manifest = z.object({ name: z.string(), version: z.string() })

function checkFiles(files: TarEntry[], { pkg, version, url }: McpAdapterRequest): void {
  const unsafe = files.find(({ name }) => !isSafeTarPath(name))
  if (unsafe) throw new Error(`Unsafe path in ${url}: ${unsafe.name}`)
  const read = (path: string): string => {
    // If a name occurs twice, the later file overwrites the earlier one.
    const file = files.findLast(({ name }) => name === path || name === `./${path}`)
    if (!file) throw new Error(`${url} does not contain ${path}`)
    return file.data.toString()
  }
  read('package/server.js')
  const named = manifest.parse(JSON.parse(read('package/package.json')))
  if (named.name !== pkg || named.version !== version) {
    throw new Error(`${url} holds ${named.name}@${named.version}, not ${pkg}@${version}`)
  }
}
