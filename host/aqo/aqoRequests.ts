import { parseRecord } from '../records'
import { callServer } from '../web/callServer'
import { NoAnswerError } from '../web/sendRequest'

/** Response timeout in seconds, to which the time for uploading the request is added. */
const responseTimeoutSeconds = 12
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

/** Pages get only the message, and read the code from its part before "::". */
export class AqoLoginError extends Error {
  override name = 'AqoLoginError'

  constructor(
    readonly code: AqoErrorCode,
    readonly detail?: string,
  ) {
    super(detail ? `${code}::${detail}` : code)
  }
}

/** Origin of a typed address, which may lack a scheme or have a path or blanks. */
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
  /** The unparsed body. */
  raw: string
}

interface PlatformCall {
  /** The server's origin. */
  server: string
  tool: string
  args?: Record<string, unknown>
  /** Absent for the tools that sign a user in. */
  token?: string
}

/** Calls a tool of the Aqo platform. An error status doesn't throw, only a failed connection. */
export async function postAqoTool({
  server,
  tool,
  args = {},
  token,
}: PlatformCall): Promise<PlatformAnswer> {
  const body = JSON.stringify(token === undefined ? { tool, input: args } : { tool, args })
  const seconds = responseTimeoutSeconds + Math.floor(body.length / slowestBytesPerSecond)
  try {
    const { status, text: raw } = await callServer(`${server}/api`, {
      method: 'POST',
      headers: {
        'Content-Type': 'application/json',
        'X-API-Token': token ?? '',
        'X-AQO-Client': 'qem',
      },
      body,
      responseTimeoutMs: seconds * 1000,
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
