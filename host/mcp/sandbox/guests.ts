import { createHash, randomBytes } from 'node:crypto'

const guestsKept = 64
const lifetimeMs = 300_000

export interface Guest {
  html: string
  csp: string
}

interface StoredGuest extends Guest {
  hostName: string
  created: number
}

/** Uploaded apps that are being shown, oldest first. */
export class Guests {
  private readonly stored = new Map<string, StoredGuest>()

  add({ html, csp }: Guest): { nonce: string; hostName: string } {
    this.dropExpired()
    const [oldest] = this.stored.keys()
    if (oldest && this.stored.size >= guestsKept) this.stored.delete(oldest)
    const nonce = randomBytes(16).toString('hex')
    const hostName = hostNameOf({ html, csp })
    this.stored.set(nonce, { html, csp, hostName, created: Date.now() })
    return { nonce, hostName }
  }

  find(nonce: string, hostName: string): Guest | undefined {
    this.dropExpired()
    const guest = this.stored.get(nonce)
    return guest?.hostName === hostName ? guest : undefined
  }

  private dropExpired(): void {
    for (const [nonce, { created }] of this.stored) {
      if (Date.now() - created > lifetimeMs) this.stored.delete(nonce)
    }
  }
}

/**
 * Gives each app its own host name, and so its own origin. It can access neither other apps nor the
 * proxy page, whose address contains the secret. The same app gets its storage again.
 */
function hostNameOf({ html, csp }: Guest): string {
  const digest = createHash('sha256').update(csp).update('\0').update(html).digest('hex')
  return `app-${digest.slice(0, 32)}.localhost`
}
