/** A host whose certificate is accepted by its fingerprint alone. */
interface HostTrust {
  readonly hostname: string
  readonly fingerprint: string
}

/** An external site without a configured fingerprint. */
interface Site {
  readonly hostname: string
  readonly origin: string
}

/** Remembers the certificate of each site, by origin, also after the application quits. */
interface KnownCertificates {
  get(origin: string): string | undefined
  set(origin: string, certificate: string): void
}

export interface ChangedCertificate {
  origin: string
  /** Fingerprint, or `systemTrusted`. */
  known: string
  presented: string
}

/** Recorded in place of a fingerprint for a certificate that the system trusts. */
export const systemTrusted = 'system'

/**
 * Decides on the certificates of backends. A configured fingerprint must match. A site without one
 * may present any certificate that the system trusts; otherwise the first certificate it presents
 * is remembered, and the user is asked before a different one is accepted.
 */
export class CertificateTrustStore {
  private readonly pins = new Set<HostTrust>()
  private readonly sites = new Set<Site>()
  private readonly answers = new Map<string, Promise<boolean>>()
  private newlyTrusted = 0

  constructor(
    private readonly known: KnownCertificates = new Map(),
    private readonly askUser: (change: ChangedCertificate) => Promise<boolean> = async () => false,
  ) {}

  trustHost(hostname: string, fingerprint: string): { trust: HostTrust; release: () => void } {
    const trust = { hostname: hostKey(hostname), fingerprint: normalizeFingerprint(fingerprint) }
    this.pins.add(trust)
    return { trust, release: () => this.pins.delete(trust) }
  }

  /** Returns a function that ends the trust. An `http:` address has no certificate to check. */
  trustSite(address: string, configuredFingerprint?: string): () => void {
    const { protocol, hostname, origin } = new URL(address)
    if (protocol !== 'https:') return () => {}
    if (configuredFingerprint) return this.trustHost(hostname, configuredFingerprint).release
    const site = { hostname: hostKey(hostname), origin }
    this.sites.add(site)
    return () => this.sites.delete(site)
  }

  isTrustedHost(hostname: string): boolean {
    return [...this.pins, ...this.sites].some((trusted) => trusted.hostname === hostKey(hostname))
  }

  async verifyHostFingerprint(
    hostname: string,
    fingerprint: string,
    systemAccepts = false,
  ): Promise<boolean> {
    const presented = normalizeFingerprint(fingerprint)
    const isOfHost = (trusted: HostTrust | Site) => trusted.hostname === hostKey(hostname)
    if ([...this.pins].some((pin) => isOfHost(pin) && pin.fingerprint === presented)) return true

    // Certificate requests don't tell the port, so any site on this host may be meant.
    const origins = [...this.sites].filter(isOfHost).map(({ origin }) => origin)
    const certificate = systemAccepts ? systemTrusted : presented
    if (origins.some((origin) => this.known.get(origin) === certificate)) return true
    const unknown = origins.find((origin) => this.known.get(origin) === undefined)
    const origin = unknown ?? origins.at(-1)
    if (!origin) return false
    const known = this.known.get(origin)
    if (known && !systemAccepts && !(await this.ask({ origin, known, presented }))) return false
    this.known.set(origin, certificate)
    return true
  }

  /**
   * Sends a request, and repeats it if the user accepted a certificate meanwhile: that takes longer
   * than the request's timeout.
   */
  async withTrust<Answer extends { ok: boolean }>(ask: () => Promise<Answer>): Promise<Answer> {
    const before = this.newlyTrusted
    const answer = await ask()
    if (answer.ok) return answer
    await Promise.all(this.answers.values())
    return this.newlyTrusted === before ? answer : ask()
  }

  /** Asks the user only once for each certificate, as the runtime caches a refusal too. */
  private ask(change: ChangedCertificate): Promise<boolean> {
    const key = `${change.origin} ${change.presented}`
    const given = this.answers.get(key)
    if (given) return given
    const answer = this.askUser(change).then((isTrusted) => {
      if (isTrusted) this.newlyTrusted += 1
      return isTrusted
    })
    this.answers.set(key, answer)
    return answer
  }
}

/** URLs write IPv6 addresses in brackets, certificate requests don't. */
const hostKey = (hostname: string) => hostname.toLowerCase().replace(/^\[|\]$/g, '')

/** Converts the runtime's format, "sha256/" with Base64, to the backends' "AB:CD:…". */
export function normalizeFingerprint(fingerprint: string): string {
  const prefix = 'sha256/'
  if (!fingerprint.startsWith(prefix)) return fingerprint.toUpperCase()
  const digest = Buffer.from(fingerprint.slice(prefix.length), 'base64')
  return [...digest].map((byte) => byte.toString(16).toUpperCase().padStart(2, '0')).join(':')
}
