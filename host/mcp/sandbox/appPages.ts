import { createHash, randomBytes } from 'node:crypto'

const pagesKept = 64
const lifetimeMs = 300_000
/** Largest upload: the page's HTML with its secret, as JSON. */
export const maxUploadBytes = 16_777_216

export interface AppPage {
  html: string
  csp: string
}

interface StoredAppPage extends AppPage {
  hostName: string
  created: number
}

/** Pages of the apps that are being shown, oldest first. */
export class AppPages {
  private readonly stored = new Map<string, StoredAppPage>()

  add({ html, csp }: AppPage): { nonce: string; hostName: string } {
    this.dropExpired()
    const [oldest] = this.stored.keys()
    if (oldest && this.stored.size >= pagesKept) this.stored.delete(oldest)
    const nonce = randomBytes(16).toString('hex')
    const hostName = hostNameOf({ html, csp })
    this.stored.set(nonce, { html, csp, hostName, created: Date.now() })
    return { nonce, hostName }
  }

  find(nonce: string, hostName: string): AppPage | undefined {
    this.dropExpired()
    const page = this.stored.get(nonce)
    return page?.hostName === hostName ? page : undefined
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
function hostNameOf({ html, csp }: AppPage): string {
  const digest = createHash('sha256').update(csp).update('\0').update(html).digest('hex')
  return `app-${digest.slice(0, 32)}.localhost`
}
