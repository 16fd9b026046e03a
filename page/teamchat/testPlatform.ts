import { vi } from 'vitest'

type Arguments = Record<string, unknown>

/** Stubs the platform with a handler for each tool. Errors they throw become error replies. */
export function stubPlatform(
  tools: Record<string, (args: Arguments) => unknown>,
  bridge: object = {},
) {
  const calls: [tool: string, args: Arguments][] = []
  async function aqoSessionApiCall(tool: string, args: Arguments = {}) {
    calls.push([tool, args])
    try {
      const data = await tools[tool]?.(args)
      return { status: 200, body: JSON.stringify({ ok: true, data }) }
    } catch (error) {
      const { message, code } = error as Error & { code?: string }
      return { status: 400, body: JSON.stringify({ ok: false, error: message, code }) }
    }
  }
  vi.stubGlobal('hostBridge', { aqoSessionApiCall, ...bridge })
  return {
    calls,
    argsOf: (wanted: string) => calls.filter(([tool]) => tool === wanted).map(([, args]) => args),
  }
}
