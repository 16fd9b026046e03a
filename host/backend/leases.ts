import { backendStoppedMessage } from '../../bridge/records/backend'
import type { Logger } from '../log'
import type { LocalBackend } from './startQemServe'

/** A backend and the windows that use it. The backend is stopped when the last of them closes. */
export interface BackendLease {
  readonly acpUrl: string
  readonly secretKey: string
  readonly cleanup: () => Promise<void>
  readonly windowIds: Set<number>
  cleanedUp: boolean
  exited: boolean
  exitCode: number | null
  exitSignal: NodeJS.Signals | null
}

export class BackendLeases {
  private readonly leasesByWindowId = new Map<number, BackendLease>()
  /** Includes leases that are being cleaned up, so that quitting can wait for every backend. */
  private readonly live = new Set<BackendLease>()
  private readonly cleanups = new Set<Promise<void>>()
  /** Windows that open before their backend has started. */
  private readonly expected = new Map<number, { attached: Promise<void>; settle: () => void }>()

  /** Called when a backend exits unexpectedly. */
  onExit: () => void = () => {}

  constructor(private readonly logger: Logger) {}

  create(backend: LocalBackend, secretKey: string): BackendLease {
    const lease = this.add(backend.acpUrl, secretKey, backend.cleanup)
    const recordExit = (code: number | null, signal: NodeJS.Signals | null) => {
      lease.exited = true
      lease.exitCode = code
      lease.exitSignal = signal
    }
    if (backend.hasExited()) {
      const { code, signal } = backend.getExitDetails()
      recordExit(code, signal)
    } else {
      backend.process.once('exit', (code, signal) => {
        recordExit(code, signal)
        if (lease.cleanedUp) return
        const windowIds = [...lease.windowIds]
        this.logger.error('Qem ACP server exited unexpectedly', { code, signal, windowIds })
        if (windowIds.length === 0) void this.cleanupLease(lease)
        this.onExit()
      })
    }
    return lease
  }

  createExternal(
    acpUrl: string,
    secretKey: string,
    cleanup: () => Promise<void> = async () => {},
  ): BackendLease {
    return this.add(acpUrl, secretKey, cleanup)
  }

  get(windowId: number): BackendLease | null {
    return this.leasesByWindowId.get(windowId) ?? null
  }

  /** Null when the window has no lease. Throws when its backend has exited. */
  getAcpUrl(windowId: number): string | null {
    return this.running(windowId)?.acpUrl ?? null
  }

  getSecretKey(windowId: number): string | null {
    return this.running(windowId)?.secretKey ?? null
  }

  /** Resolves when the window gets its lease or closes. */
  expectWindow(windowId: number): Promise<void> {
    let settle = () => {}
    const attached = new Promise<void>((resolve) => {
      settle = resolve
    })
    this.expected.set(windowId, { attached, settle })
    return attached
  }

  /** Waits for a window's lease, if `expectWindow` has announced one. */
  async whenAttached(windowId: number): Promise<void> {
    await this.expected.get(windowId)?.attached
  }

  private stopExpecting(windowId: number): void {
    this.expected.get(windowId)?.settle()
    this.expected.delete(windowId)
  }

  attachWindow(windowId: number, lease: BackendLease): void {
    lease.windowIds.add(windowId)
    this.leasesByWindowId.set(windowId, lease)
    this.stopExpecting(windowId)
  }

  async releaseWindow(windowId: number): Promise<void> {
    this.stopExpecting(windowId)
    const lease = this.leasesByWindowId.get(windowId)
    if (!lease) return
    this.leasesByWindowId.delete(windowId)
    lease.windowIds.delete(windowId)
    if (lease.windowIds.size === 0) await this.cleanupLease(lease)
  }

  async cleanupLease(lease: BackendLease): Promise<void> {
    if (lease.cleanedUp) return
    lease.cleanedUp = true
    for (const windowId of lease.windowIds) this.leasesByWindowId.delete(windowId)
    lease.windowIds.clear()

    const cleanup = lease.cleanup().catch((error: unknown) => {
      this.logger.error('Failed to cleanup qem serve backend:', error)
    })
    this.cleanups.add(cleanup)
    await cleanup
    this.cleanups.delete(cleanup)
    this.live.delete(lease)
  }

  /** Includes backends that are being stopped. */
  get activeLeaseCount(): number {
    return this.live.size
  }

  hasRunning(): boolean {
    return [...this.live].some(({ exited, cleanedUp }) => !exited && !cleanedUp)
  }

  /** Stops all backends and waits until they have exited. */
  async cleanupAll(): Promise<void> {
    for (const lease of this.live) void this.cleanupLease(lease)
    await Promise.all(this.cleanups)
  }

  private add(acpUrl: string, secretKey: string, cleanup: () => Promise<void>): BackendLease {
    const lease: BackendLease = {
      acpUrl,
      secretKey,
      cleanup,
      windowIds: new Set(),
      cleanedUp: false,
      exited: false,
      exitCode: null,
      exitSignal: null,
    }
    this.live.add(lease)
    return lease
  }

  private running(windowId: number): BackendLease | null {
    const lease = this.get(windowId)
    if (lease?.exited) throw new Error(backendStoppedMessage)
    return lease
  }
}
