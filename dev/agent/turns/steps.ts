import type { ToolKind } from '@agentclientprotocol/sdk/unstable'
import { z } from 'zod'
import { jsonMap } from '../../../protocol/kinds'

const milliseconds = z.number().nonnegative()

const tool = z.strictObject({
  /** The extension's name, "__" and the tool's own: developer__text_editor. */
  name: z.string(),
  input: jsonMap.optional(),
  kind: z
    .enum(['read', 'edit', 'delete', 'move', 'search', 'execute', 'think', 'fetch', 'other'])
    .optional() satisfies z.ZodType<ToolKind | undefined>,
  /** Log lines, a third of the way through. */
  log: z.array(z.unknown()).optional(),
  progress: z
    .array(
      z.strictObject({
        progress: z.number(),
        total: z.number().optional(),
        message: z.string().optional(),
      }),
    )
    .optional(),
  output: z.string().optional(),
  rawOutput: z.unknown().optional(),
  fails: z.boolean().optional(),
  takes: milliseconds.optional(),
})
export type ToolStep = z.output<typeof tool>

const planEntry = z.strictObject({
  content: z.string(),
  status: z.enum(['pending', 'in_progress', 'completed']),
  priority: z.enum(['high', 'medium', 'low']).optional(),
})

const yes = z.literal(true)

/** What an agent can be told to do. A step is one of these. */
const actions = z.strictObject({
  say: z.union([z.string(), z.strictObject({ text: z.string(), pause: milliseconds })]),
  think: z.string(),
  /** Shows an image. */
  image: z.strictObject({ mimeType: z.string(), data: z.base64() }),
  wait: milliseconds,
  /** Plays one tool call, or several side by side. */
  tool,
  tools: z.array(tool),
  /** Really calls a tool of one of the session's MCP servers. */
  mcp: z.strictObject({ name: z.string(), input: jsonMap }),
  /** Runs a command for real, its output live. */
  shell: z.string(),
  /** Runs a command for real that goes on after the turn. */
  background: z.string(),
  /** Hands tasks to subagents, each with a session of its own. */
  delegate: z.array(z.strictObject({ instructions: z.string(), answer: z.string() })),
  /** Asks whether the tool may run. */
  permission: z.strictObject({
    tool,
    prompt: z.string().optional(),
    get allowed() {
      return steps.optional()
    },
    get refused() {
      return steps.optional()
    },
  }),
  /** Asks for the values of a form; later texts may use them as {{name}}. */
  form: z.strictObject({
    message: z.string(),
    /** JSON Schema of an object. */
    schema: jsonMap,
    get submitted() {
      return steps.optional()
    },
    get cancelled() {
      return steps.optional()
    },
  }),
  plan: z.array(planEntry),
  /** The checklist of the agent's own plan, in Markdown. */
  todo: z.string(),
  /** Builds an MCP app and shows it. */
  app: z.strictObject({ name: z.string(), html: z.string() }),
  notice: z.string(),
  progress: z.string(),
  title: z.string(),
  /** Ends the turn with an error. */
  fail: z.strictObject({ message: z.string(), data: z.unknown(), code: z.int().optional() }),
  /** Keeps the prompt open until a message is sent into the turn, or it is cancelled. */
  hold: yes,
  /** Cuts the connections of everybody who watches; the turn goes on. */
  drop: yes,
  /** Cuts them after this time, and the turn ends with them, whatever it is doing then. */
  lose: milliseconds,
  /** Cuts them when the session's next prompt comes, before it is read. */
  deaf: yes,
  /** Ends the whole process. */
  crash: yes,
})
export type Actions = z.output<typeof actions>

const step: z.ZodType<Partial<Actions>> = actions
  .partial()
  .refine((step) => Object.keys(step).length === 1, 'A step does exactly one thing')
export type Step = Partial<Actions>

export const steps: z.ZodType<Step[]> = z.array(step)
