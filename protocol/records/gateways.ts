import { z } from 'zod'
import { textMap } from '../kinds'

const pairedUser = z.object({
  platform: z.string(),
  userId: z.string(),
  displayName: z.string().nullish(),
  sessionId: z.string(),
  pairedAt: z.int(),
})
export type PairedUser = z.output<typeof pairedUser>

export const gatewayInfo = z.object({
  gatewayType: z.string(),
  running: z.boolean(),
  configured: z.boolean(),
  pairedUsers: z.array(pairedUser),
  info: textMap.optional(),
})
export type GatewayInfo = z.output<typeof gatewayInfo>

export const qrLoginStatus = z.object({
  // "scaned" is how the messaging service spells it.
  status: z.enum(['wait', 'confirmed', 'expired', 'error', 'scaned']),
  message: z.string().nullish(),
  accountId: z.string().nullish(),
  bound: z.boolean().default(false),
})
export type QrLoginStatus = z.output<typeof qrLoginStatus>
