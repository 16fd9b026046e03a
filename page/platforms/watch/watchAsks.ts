import { z } from 'zod'
import { callAqoTool } from '../../core/aqo/callAqoTool'

const text = z.string().catch('')
const number = z.coerce.number().catch(0)

const ask = z
  .object({
    id: z.string().min(1),
    conv_id: z.string().min(1),
    ask_seq: number,
    ask_body: text,
    context: z.array(z.object({ seq: number, who: text, kind: text, body: text })).catch([]),
  })
  .transform(({ id, conv_id, ask_seq, ask_body, context }) => {
    return { id, convId: conv_id, askSeq: ask_seq, askBody: ask_body, context }
  })

/** A question that somebody in a project group has asked the user's agent. */
export type WatchAsk = z.output<typeof ask>

const claimed = z.object({ asks: z.array(z.unknown()) })

/** Leaves out entries that can't be parsed. */
const parseWatchAsks = (answer: unknown): WatchAsk[] =>
  (claimed.safeParse(answer).data?.asks ?? []).flatMap((entry) => ask.safeParse(entry).data ?? [])

/** Claims the next question for this agent; undefined when there is none. */
export async function claimWatchAsk(): Promise<WatchAsk | undefined> {
  return parseWatchAsks(await callAqoTool('im_qem_claim', { limit: 1 }))[0]
}
