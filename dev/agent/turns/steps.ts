import type { ToolKind } from '@agentclientprotocol/sdk/unstable'
import { z } from 'zod'
import { jsonMap } from '../../../protocol/kinds'

const milliseconds = z.number().nonnegative()

const tool = z.strictObject({
  /** Names of the extension and the tool, joined by "__": developer__text_editor. */
  name: z.string(),
  input: jsonMap.optional(),
  kind: z
    .enum(['read', 'edit', 'delete', 'move', 'search', 'execute', 'think', 'fetch', 'other'])
    .optional() satisfies z.ZodType<ToolKind | undefined>,
  /** Log lines, sent after a third of the call's duration. */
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

/** All actions of a scripted turn. Each step has exactly one of them. */
const actions = z.strictObject({
  say: z.union([z.string(), z.strictObject({ text: z.string(), pause: milliseconds })]),
  think: z.string(),
  image: z.strictObject({ mimeType: z.string(), data: z.base64() }),
  wait: milliseconds,
  /** Plays one tool call, or several side by side. */
  tool,
  tools: z.array(tool),
  /** Calls a real tool on one of the session's MCP servers. */
  mcp: z.strictObject({ name: z.string(), input: jsonMap }),
  /** Runs a real shell command and streams its output. */
  shell: z.string(),
  /** Starts a real shell command that keeps running after the turn. */
  background: z.string(),
  /** Hands tasks to subagents, each with a session of its own. */
  delegate: z.array(z.strictObject({ instructions: z.string(), answer: z.string() })),
  /** Asks the user for permission to run the tool. */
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
  /** The agent's todo list as a Markdown checklist. */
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
  /** Drops the connections of all viewers. The turn goes on. */
  drop: yes,
  /** After this many milliseconds, drops all viewers' connections and aborts the turn. */
  lose: milliseconds,
  /** Drops all viewers' connections when the session's next prompt arrives, before reading it. */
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
