import { readFile } from 'node:fs/promises'
import { join } from 'node:path'
import { isDeepStrictEqual } from 'node:util'
import { z } from 'zod'
import type { AqoSessionEvent, AqoUser, WatchProfile } from '../../bridge/records/aqo'
import { inOrder } from '../files/inOrder'
import { replaceFile } from '../files/replaceFile'
import { isRecord } from '../records'
import type { AqoClient } from './aqoClient'
import { deriveStage, stageObjectives } from './deriveStage'

const maxHistory = 20

/** Ignores a field that another version wrote differently, instead of the whole profile. */
const optional = <Schema extends z.ZodType>(schema: Schema) => schema.optional().catch(undefined)

const storedProfile = z.object({
  userId: z.string(),
  stage: z.string(),
  objective: z.string(),
  facts: z.object({
    unread: z.number().catch(0),
    level: optional(z.string()),
    rating: optional(z.number()),
    hasApprovedLead: optional(z.boolean()),
    hasContract: optional(z.boolean()),
  }),
  since: z.string(),
  updatedAt: z.string(),
  history: z.array(z.object({ stage: z.string(), from: z.string() })),
  openLoops: z
    .array(
      z.object({
        id: z.string(),
        text: z.string(),
        createdAt: z.string(),
        dueAt: optional(z.string()),
        closedAt: optional(z.string()),
      }),
    )
    .default([]),
  sessionId: optional(z.string()),
  recipeId: optional(z.string()),
})

/** Keeps, for each user, what the agent on duty has to know about that user. */
export class WatchProfiles {
  private current?: WatchProfile
  /** Id of the partner whose deals were already checked in this run. */
  private leadsCheckedFor?: string
  private readonly enqueue = inOrder()

  constructor(
    private readonly folder: string,
    private readonly client: Pick<AqoClient, 'user' | 'call'>,
    private readonly tell: (event: AqoSessionEvent) => void,
  ) {}

  /** The latest profile; null before the first refresh. */
  getCurrent(): WatchProfile | null {
    return this.current ?? null
  }

  /** Updates the user's profile from the platform's data. */
  refresh(unread: number): Promise<void> {
    return this.enqueue(async () => {
      const { user } = this.client
      if (!user?.id) return
      const stored = await this.read(user.id)
      const facts = {
        ...stored.facts,
        ...(user.role === 'partner' && (await this.learnAboutPartner(user))),
        ...(typeof user.level === 'string' && { level: user.level }),
        ...(typeof user.rating === 'number' && { rating: user.rating }),
        unread,
      }
      const profile = { ...enterStage(stored, deriveStage(user, facts)), facts }
      const { current } = this
      this.current = profile
      const hasChanged =
        current?.userId !== user.id ||
        current.stage !== profile.stage ||
        !isDeepStrictEqual(current.facts, facts)
      if (hasChanged) await this.saveAndTell(profile)
    })
  }

  private async learnAboutPartner(user: AqoUser): Promise<Partial<WatchProfile['facts']>> {
    const hasContract = user.has_contract === true
    if (this.leadsCheckedFor === user.id) return { hasContract }
    const answer = await this.client.call('list_my_leads').catch(() => undefined)
    if (!answer?.ok || !isRecord(answer.data) || !Array.isArray(answer.data.leads)) {
      return { hasContract }
    }
    this.leadsCheckedFor = user.id
    const hasApprovedLead = answer.data.leads.some(
      (lead) => isRecord(lead) && ['approved', 'expired'].includes(String(lead.status)),
    )
    return { hasContract, hasApprovedLead }
  }

  /** Adds something that the agent has promised to follow up. */
  addLoop(typedText: string): Promise<void> {
    return this.enqueue(async () => {
      const userId = this.client.user?.id
      const text = typedText.trim()
      if (!userId || !text) return
      const profile = await this.read(userId)
      const { openLoops } = profile
      if (openLoops.some((loop) => loop.text === text && !loop.closedAt)) return
      const id = `loop-${Date.now()}-${openLoops.length + 1}`
      const updatedAt = new Date().toISOString()
      const loop = { id, text, createdAt: updatedAt }
      this.current = { ...profile, openLoops: [...openLoops, loop], updatedAt }
      await this.saveAndTell(this.current)
    })
  }

  /** Stores which session the agent on duty uses. */
  bind({ userId, sessionId, recipeId }: Binding): Promise<void> {
    return this.enqueue(async () => {
      if (!userId || !sessionId) return
      await this.write({ ...(await this.read(userId)), sessionId, recipeId })
      if (this.current?.userId === userId) this.current = { ...this.current, sessionId, recipeId }
    })
  }

  private async saveAndTell(profile: WatchProfile): Promise<void> {
    await this.write(profile)
    this.tell({ type: 'watch', profile })
  }

  private fileOf(userId: string): string {
    return join(this.folder, `${userId.replace(/[^\w-]/g, '') || 'unknown'}.json`)
  }

  private async read(userId: string): Promise<WatchProfile> {
    try {
      const profile = storedProfile.parse(JSON.parse(await readFile(this.fileOf(userId), 'utf8')))
      if (profile.userId === userId) return profile
    } catch {
      // Missing or unreadable: begin a new profile.
    }
    const now = new Date().toISOString()
    return {
      userId,
      stage: 'unknown',
      objective: stageObjectives.unknown,
      facts: { unread: 0 },
      since: now,
      updatedAt: now,
      history: [],
      openLoops: [],
    }
  }

  private write(profile: WatchProfile): Promise<void> {
    return replaceFile(this.fileOf(profile.userId), JSON.stringify(profile, null, 2))
  }
}

interface Binding {
  userId: string
  sessionId: string
  recipeId: string
}

function enterStage(profile: WatchProfile, stage: keyof typeof stageObjectives): WatchProfile {
  const updatedAt = new Date().toISOString()
  if (stage === profile.stage) return { ...profile, updatedAt }
  const left = { stage: profile.stage, from: profile.since }
  const history = profile.stage === 'unknown' ? profile.history : [...profile.history, left]
  return {
    ...profile,
    stage,
    objective: stageObjectives[stage],
    since: updatedAt,
    updatedAt,
    history: history.slice(-maxHistory),
  }
}
