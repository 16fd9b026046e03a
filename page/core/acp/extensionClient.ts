import type { MethodParams, MethodResult } from '../../../protocol/method'
import { type MethodName, type Methods, methods } from '../../../protocol/methods'
import { checkAnswer } from './checkAnswer'

/** The part of a connection that sends requests to the backend. */
interface RequestSender {
  request(method: string, params: unknown): Promise<unknown>
}

type Operations = {
  readonly [Name in MethodName as `${Name}_unstable`]: (
    params: MethodParams<Methods[Name]>,
  ) => Promise<MethodResult<Methods[Name]>>
}

/** A function for each of the backend's methods beyond standard ACP. */
export interface QemExtensionClient extends Operations {
  readonly conn: RequestSender
}

export function createExtensionClient(conn: RequestSender): QemExtensionClient {
  const operations = Object.entries(methods).map(([name, { wire, result }]) => [
    `${name}_unstable`,
    async (params: unknown) => {
      const answer = await conn.request(wire, params)
      return result ? checkAnswer(wire, result, answer) : undefined
    },
  ])
  // TypeScript can't infer the method names from `Object.fromEntries`.
  return { conn, ...Object.fromEntries(operations) }
}
