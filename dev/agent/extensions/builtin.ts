import type { WireExtensionConfig } from '../../../protocol/records/extensions'
import type { ToolInfo } from '../../../protocol/records/tools'

interface Tool {
  name: string
  description: string
  /** Argument names. Every argument is a string. */
  takes: string[]
}

interface BuiltinExtension {
  type: 'builtin' | 'platform'
  display_name: string
  description: string
  tools: Tool[]
}

const builtinExtensions: Record<string, BuiltinExtension> = {
  platform: {
    type: 'platform',
    display_name: 'Platform',
    description: 'What the agent itself can do',
    tools: [
      { name: 'read_resource', description: "Reads an extension's resource.", takes: ['uri'] },
      { name: 'list_resources', description: "Names an extension's resources.", takes: [] },
      { name: 'create_schedule', description: 'Has a recipe run at set times.', takes: ['cron'] },
    ],
  },
  developer: {
    type: 'builtin',
    display_name: 'Developer',
    description: 'General development tools useful for software engineering.',
    tools: [
      {
        name: 'shell',
        description: 'Runs a command in the working directory.',
        takes: ['command'],
      },
      {
        name: 'text_editor',
        description: 'Views, writes and edits files.',
        takes: ['command', 'path', 'file_text'],
      },
      { name: 'search', description: 'Finds files by name.', takes: ['name'] },
    ],
  },
  todo: {
    type: 'platform',
    display_name: 'Todo',
    description: 'Enable a todo list for qem so it can keep track of what it is doing',
    tools: [{ name: 'todo_write', description: 'Writes the whole checklist.', takes: ['content'] }],
  },
  apps: {
    type: 'platform',
    display_name: 'Apps',
    description:
      'Create and manage custom Qem apps through chat. Apps are HTML/CSS/JavaScript and run in sandboxed windows.',
    tools: [
      { name: 'create_app', description: 'Builds an app.', takes: ['name'] },
      { name: 'list_apps', description: 'Names the stored apps.', takes: [] },
    ],
  },
  summon: {
    type: 'platform',
    display_name: 'Summon',
    description: 'Load knowledge and delegate tasks to subagents',
    tools: [
      { name: 'delegate', description: 'Gives a task to a subagent.', takes: ['instructions'] },
      { name: 'load', description: 'Loads a source of knowledge.', takes: ['source'] },
    ],
  },
  computercontroller: {
    type: 'builtin',
    display_name: 'Computer Controller',
    description:
      "General computer control tools that don't require you to be a developer or engineer.",
    tools: [
      { name: 'web_scrape', description: 'Reads a web page.', takes: ['url'] },
      { name: 'screen_capture', description: 'Takes a screenshot.', takes: ['window_title'] },
    ],
  },
  autovisualiser: {
    type: 'builtin',
    display_name: 'Auto Visualiser',
    description: 'Data visualization and UI generation tools',
    tools: [{ name: 'show_chart', description: 'Draws a chart.', takes: ['data'] }],
  },
  memory: {
    type: 'builtin',
    display_name: 'Memory',
    description: 'Teach qem your preferences as you go.',
    tools: [
      { name: 'remember_memory', description: 'Keeps a fact.', takes: ['category', 'data'] },
      { name: 'retrieve_memories', description: 'Recalls the facts.', takes: ['category'] },
    ],
  },
  tutorial: {
    type: 'builtin',
    display_name: 'Tutorial',
    description: 'Access interactive tutorials and guides',
    tools: [{ name: 'load_tutorial', description: 'Opens a tutorial.', takes: ['name'] }],
  },
}

/** Extensions enabled on the first start, in the form of config.yaml. */
export const initialExtensions = Object.fromEntries(
  ['developer', 'todo', 'apps', 'summon'].flatMap((name) => {
    const extension = builtinExtensions[name]
    if (!extension) return []
    const { tools: _, ...entry } = extension
    return [[name, { ...entry, name, bundled: true, enabled: true }]]
  }),
)

type Tools = Pick<ToolInfo, 'name' | 'description' | 'inputSchema'>[]

/** Returns no tools for MCP servers, since they aren't started. */
export function toolsOf(extension: WireExtensionConfig): Tools {
  if (extension.type === 'mcp') return []
  const { name, available_tools: chosen } = extension
  return (builtinExtensions[name]?.tools ?? [])
    .filter((tool) => !chosen?.length || chosen.includes(tool.name))
    .map(({ name: tool, description, takes }) => ({
      name: `${name}__${tool}`,
      description,
      inputSchema: {
        type: 'object',
        properties: Object.fromEntries(takes.map((argument) => [argument, { type: 'string' }])),
        required: takes.slice(0, 1),
      },
    }))
}
