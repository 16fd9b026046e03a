import { parseRecord } from '../records'
import { callServer } from '../web/callServer'
import { NoAnswerError } from '../web/sendRequest'

/** How long an answer may take to begin, besides the time that the call itself needs to get there. */
const patienceSeconds = 12
const slowestBytesPerSecond = 16_000

type AqoErrorCode =
  | 'network'
  | 'invalid_server'
  | 'invalid_credentials'
  | 'invalid_phone'
  | 'rate_limited'
  | 'server_error'
  | 'cli_unavailable'
  | 'cli_write_failed'

/** Pages get the message only, and take the code from its part before "::". */
export class AqoLoginError extends Error {
  override name = 'AqoLoginError'

  constructor(
    readonly code: AqoErrorCode,
    readonly detail?: string,
  ) {
    super(detail ? `${code}::${detail}` : code)
  }
}

/** The origin of an address as people type it, with or without a scheme, a path or blanks. */
export function toServerOrigin(text: string): string | undefined {
  const address = text.trim()
  const url = /^https?:\/\//i.test(address) ? address : `https://${address}`
  return URL.canParse(url) ? new URL(url).origin : undefined
}

export interface PlatformAnswer {
  status: number
  ok: boolean
  data?: unknown
  error?: unknown
  /** The body as it came. */
  raw: string
}

interface PlatformCall {
  /** An origin. */
  server: string
  tool: string
  args?: Record<string, unknown>
  /** Absent for the tools that sign a user in. */
  token?: string
}

/** Calls a tool of the Aqo platform. Throws only when no answer arrives, whatever its status. */
export async function postAqoTool({
  server,
  tool,
  args = {},
  token,
}: PlatformCall): Promise<PlatformAnswer> {
  const body = JSON.stringify(token === undefined ? { tool, input: args } : { tool, args })
  const seconds = patienceSeconds + Math.floor(body.length / slowestBytesPerSecond)
  try {
    const { status, text: raw } = await callServer(`${server}/api`, {
      method: 'POST',
      headers: {
        'Content-Type': 'application/json',
        'X-API-Token': token ?? '',
        'X-AQO-Client': 'qem',
      },
      body,
      patienceMs: seconds * 1000,
    })
    const { ok, data, error } = parseRecord(raw)
    return { status, ok: ok === true, data, error, raw }
  } catch (error) {
    const reason = error instanceof Error ? `${error.name}: ${error.message}` : String(error)
    throw new AqoLoginError(
      'network',
      error instanceof NoAnswerError ? `timeout after ${seconds}s` : reason,
    )
  }
}
