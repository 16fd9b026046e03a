import { createInterface } from 'node:readline'
import type { Readable } from 'node:stream'

const prefix = 'QEMD_CERT_FINGERPRINT='

/** Fingerprint of the backend's self-signed certificate; null when the output ends without it. */
export async function readPrintedFingerprint(output: Readable): Promise<string | null> {
  const lines = createInterface({ input: output, crlfDelay: Number.POSITIVE_INFINITY })
  try {
    for await (const line of lines) {
      const fingerprint = line.startsWith(prefix) && line.slice(prefix.length).trim()
      if (fingerprint) return fingerprint
    }
    return null
  } finally {
    // Unread output would block the backend once the pipe is full.
    output.resume()
  }
}
