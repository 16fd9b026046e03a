import { z } from 'zod'
import { createStore, useStore } from '../../core/store'

const item = z.object({
  id: z.enum(['model', 'login', 'hox-login', 'aqo-mcp', 'hox-mcp']),
  status: z.enum(['ok', 'fixed', 'warn', 'error', 'skipped']),
  /** Reason for a bad status: `no_provider`, `expired`, `network` and others. */
  code: z.string().optional(),
  detail: z.string().optional(),
  /** Number of tools that an adapter offers. */
  tools: z.number().optional(),
  /** True when the user can do something about it, such as sign in. */
  actionable: z.boolean().optional(),
})

const report = z.object({
  at: z.number(),
  items: z.array(item),
  fixedCount: z.number(),
  needsAction: z.boolean(),
})

export type SelfCheckItem = z.infer<typeof item>
export type SelfCheckReport = z.infer<typeof report>

const storageKey = 'selfCheck.lastReport.v1'

function readStored(): SelfCheckReport | undefined {
  try {
    return report.safeParse(JSON.parse(localStorage.getItem(storageKey) ?? 'null')).data
  } catch {
    return undefined
  }
}

const store = createStore({ report: readStored() })

export function saveSelfCheckReport(report: SelfCheckReport): void {
  store.set({ report })
  try {
    localStorage.setItem(storageKey, JSON.stringify(report))
  } catch {
    // A report that can't be stored is no loss: the next check makes a new one.
  }
}

/** Report of the last check, which may be from before the window was opened. */
export const useSelfCheckReport = (): SelfCheckReport | undefined => useStore(store).report
