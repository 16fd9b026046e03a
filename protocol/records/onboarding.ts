import { z } from 'zod'
import { count } from '../kinds'
import { defaultModel } from './preferences'

export const importSourceKind = z.enum(['qem_config', 'claude_desktop'])
export type ImportSourceKind = z.output<typeof importSourceKind>

const importCounts = z.object({
  providers: count,
  extensions: count,
  sessions: count,
  skills: count,
  projects: count,
  preferences: count,
})
export type ImportCounts = z.output<typeof importCounts>

export const importCandidate = z.object({
  id: z.string(),
  sourceKind: importSourceKind,
  displayName: z.string(),
  path: z.string(),
  counts: importCounts,
  warnings: z.array(z.string()).default([]),
})
export type ImportCandidate = z.output<typeof importCandidate>

export const importApplyResult = z.object({
  imported: importCounts,
  skipped: importCounts,
  warnings: z.array(z.string()).default([]),
  providerDefaults: defaultModel.nullish(),
})
export type ImportApplyResult = z.output<typeof importApplyResult>
