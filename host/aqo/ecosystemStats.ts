import { z } from 'zod'
import * as buildSettings from '../../bridge/buildSettings'
import type { AqoEcosystemStats } from '../../bridge/records/aqo'
import { errorText } from '../errors'
import { parseRecord } from '../records'
import { callServer } from '../web/callServer'

const text = z.string().catch('')

/** The platform sends some numbers as formatted text, such as "1,204". */
const number = z
  .unknown()
  .optional()
  .transform((value) => {
    const read =
      typeof value === 'string' && value.trim() ? Number(value.replaceAll(',', '')) : value
    return typeof read === 'number' && Number.isFinite(read) ? read : null
  })

/** The first twelve entries, without those that have no name. */
const namedList = <Entry extends { lab: string }>(entry: z.ZodType<Entry>) =>
  z
    .array(z.unknown())
    .catch([])
    .transform((entries) =>
      entries.slice(0, 12).flatMap((value) => {
        const { data } = entry.safeParse(value)
        return data?.lab ? [data] : []
      }),
    )

const kpi = z.object({ lab: text, raw: number, disp: text, unit: text, win: text, sub: text })
const reach = z.object({ lab: text, v: number, unit: text, sub: text })

const tokens = z
  .object({
    val: number,
    unit: text,
    qem: number,
    hox: number,
    pct_qem: number,
    pct_hox: number,
    req: number,
  })
  .transform(({ pct_qem: pctQem, pct_hox: pctHox, ...rest }) => ({ ...rest, pctQem, pctHox }))

const mix = z
  .object({ channel: number, delivery: number, platform: number, new_users: number })
  .transform(({ new_users: newUsers, ...rest }) => ({ ...rest, newUsers }))

const stats = z
  .object({
    ok: z.literal(1),
    cut: text,
    win_label: text,
    uptime_hours: number,
    kpis: namedList(kpi),
    reach: namedList(reach),
    tokens: tokens.nullable().catch(null),
    mix: mix.nullable().catch(null),
  })
  .transform(({ win_label, uptime_hours, tokens, mix, ...rest }) => ({
    ...rest,
    ok: true as const,
    winLabel: win_label,
    uptimeHours: uptime_hours,
    tokens: tokens?.val == null ? null : tokens,
    mix: mix?.channel == null ? null : mix,
  }))

/** Fetches the platform's public statistics, which need no sign-in. */
export async function fetchEcosystemStats(server?: string): Promise<AqoEcosystemStats> {
  const address = server?.trim() || buildSettings.platformUrl
  if (!URL.canParse(address)) return { ok: false, error: 'bad-server' }
  try {
    const { ok, status, text } = await callServer(`${new URL(address).origin}/dash_ping`, {
      headers: { accept: 'application/json', 'Cache-Control': 'no-cache' },
      signal: AbortSignal.timeout(4000),
    })
    if (!ok) return { ok: false, error: `http-${status}` }
    const read = stats.safeParse(parseRecord(text))
    return read.success ? read.data : { ok: false, error: 'bad-payload' }
  } catch (error) {
    return { ok: false, error: errorText(error) }
  }
}
