import type { RawAnswer } from '../../../bridge/records/aqo'
import { isRecord } from '../isRecord'

type Row = Record<string, unknown>

/** A failed call to the Aqo platform. */
export class AqoToolError extends Error {
  override name = 'AqoToolError'

  constructor(
    message: string,
    /** The platform's error code, such as `not_logged_in`; empty when it sent none. */
    readonly code: string,
    /** HTTP status of the reply. */
    readonly status: number,
  ) {
    super(message)
  }
}

/** Whether a call has failed because the user isn't signed in, or not any more. */
export const isSignInFailure = (error: unknown): boolean =>
  error instanceof AqoToolError && (error.code === 'not_logged_in' || error.status === 401)

export interface AqoAnswer {
  status: number
  raw: string
  /** Undefined when the reply isn't a JSON object. */
  body?: Row
}

export function readAqoAnswer({ status, body: raw }: RawAnswer): AqoAnswer {
  try {
    const body: unknown = JSON.parse(raw || '{}')
    return { status, raw, body: isRecord(body) ? body : undefined }
  } catch {
    return { status, raw }
  }
}

/** Calls a tool of the Aqo platform in the user's name. Returns error replies too. */
export const askAqoTool = async (tool: string, args?: Row): Promise<AqoAnswer> =>
  readAqoAnswer(await hostBridge.aqoSessionApiCall(tool, args))

/** Calls a tool of the Aqo platform and returns its result. Throws when the platform refuses. */
export async function callAqoTool(tool: string, args?: Row): Promise<unknown> {
  const { status, body } = await askAqoTool(tool, args)
  if (!body) throw new AqoToolError('AQO returned an invalid response', '', status)
  const { ok, data, error, code } = body
  if (ok === true) return data
  const reason = error ? String(error) : `AQO call failed (HTTP ${status})`
  throw new AqoToolError(reason, code ? String(code) : '', status)
}
