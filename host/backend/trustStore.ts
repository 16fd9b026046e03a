/** A host whose certificate the application accepts by its fingerprint alone. */
interface HostTrust {
  readonly hostname: string
  /** Null until the first certificate of the host is seen. */
  fingerprint: string | null
}

/** Decides on the certificates of backends, which no authority vouches for. */
export class CertificateTrustStore {
  private readonly entries = new Set<HostTrust>()

  /** Every call adds an entry of its own; without a fingerprint it takes the first one it meets. */
  trustHost(
    hostname: string,
    fingerprint: string | null,
  ): { trust: HostTrust; release: () => void } {
    const trust: HostTrust = {
      hostname: hostKey(hostname),
      fingerprint: fingerprint ? normalizeFingerprint(fingerprint) : null,
    }
    this.entries.add(trust)
    return { trust, release: () => this.entries.delete(trust) }
  }

  isTrustedHost(hostname: string): boolean {
    return this.entriesOf(hostname).length > 0
  }

  verifyHostFingerprint(hostname: string, presented: string): boolean {
    const fingerprint = normalizeFingerprint(presented)
    const entries = this.entriesOf(hostname)
    if (entries.some((entry) => entry.fingerprint === fingerprint)) return true
    const unpinned = entries.find((entry) => entry.fingerprint === null)
    if (!unpinned) return false
    unpinned.fingerprint = fingerprint
    return true
  }

  private entriesOf(hostname: string): HostTrust[] {
    return [...this.entries].filter((entry) => entry.hostname === hostKey(hostname))
  }
}

/** URLs write an IPv6 address in brackets, certificate requests don't. */
const hostKey = (hostname: string) => hostname.toLowerCase().replace(/^\[|\]$/g, '')

/** "sha256/" with Base64, as the runtime writes it, becomes "AB:CD:…", as backends print it. */
export function normalizeFingerprint(fingerprint: string): string {
  const prefix = 'sha256/'
  if (!fingerprint.startsWith(prefix)) return fingerprint.toUpperCase()
  const digest = Buffer.from(fingerprint.slice(prefix.length), 'base64')
  return [...digest].map((byte) => byte.toString(16).toUpperCase().padStart(2, '0')).join(':')
}
