import { appDomains, listApps, readApp } from '../extensions/apps'
import { toolsOf } from '../extensions/builtin'
import { extensionName } from '../extensions/entries'
import { readSession } from '../sessions/sessions'
import { toolRules } from '../state/configuration'
import { runCommand } from '../turns/command'
import type { Answers } from './answers'

type Names = 'toolsList' | 'toolsPermissionsSet' | 'toolsCall' | 'resourcesRead'

/** Built-in extension whose tools every session has. */
const platform = { type: 'platform', name: 'platform' } as const

function sessionTools(sessionId: string, extension?: string | null) {
  return [platform, ...readSession(sessionId).extensions]
    .filter((candidate) => !extension || extensionName(candidate) === extension)
    .flatMap(toolsOf)
}

export const toolAnswers: Pick<Answers, Names> = {
  toolsList: ({ sessionId, extensionName }) => {
    const rules = toolRules.read()
    const tools = sessionTools(sessionId, extensionName)
    return { tools: tools.map((tool) => ({ ...tool, permission: rules[tool.name] })) }
  },
  toolsPermissionsSet: ({ toolPermissions }) => {
    toolRules.change((rules) => {
      for (const { toolName, permission } of toolPermissions) rules[toolName] = permission
    })
    return {}
  },
  toolsCall: async ({ sessionId, extensionName, name, arguments: input }) => {
    if (!sessionTools(sessionId, extensionName).some((tool) => tool.name === name)) {
      throw new Error(`The session has no tool ${name}`)
    }
    return callTool(name, input, readSession(sessionId).cwd)
  },
  resourcesRead: ({ uri }) => {
    const name = /^ui:\/\/apps\/(.+)$/.exec(uri)?.[1]
    if (!name) throw new Error(`There is no resource ${uri}`)
    const text = readApp(decodeURIComponent(name))
    const _meta = { ui: { csp: { connectDomains: appDomains(text) } } }
    return { result: { contents: [{ uri, mimeType: 'text/html;profile=mcp-app', text, _meta }] } }
  },
}

/** Runs the two tools that work outside a turn. All others only appear in scripted turns. */
async function callTool(name: string, input: Record<string, unknown>, cwd: string) {
  const text = (text: string, isError = false) => ({ content: [{ type: 'text', text }], isError })
  if (name === 'apps__list_apps')
    return text(
      listApps()
        .map((app) => app.name)
        .join('\n'),
    )
  if (name === 'developer__shell' && typeof input.command === 'string') {
    let output = ''
    const exitCode = await runCommand(input.command, {
      cwd,
      signal: AbortSignal.timeout(60_000),
      onOutput: (chunk) => {
        output += chunk.output
      },
    })
    return text(output, exitCode !== 0)
  }
  return text(`The development agent plays ${name} in its turns only`, true)
}
