/*
 * Plays scripted steps one after another, turning each action into transcript entries, session
 * updates or real effects. playSteps hands each step to its entry in the players table; the
 * permission and form players call playSteps again for the branch that the user's answer selects.
 * Spoken text, thoughts and titles pass through fillIn, which reads stage.values, so a form's
 * answers reach the texts that follow it. Messages sent into the running turn are answered between
 * steps.
 */
import { RequestError } from '@agentclientprotocol/sdk/unstable'
import { setTitle } from '../sessions/title'
import { playDelegates } from './delegates'
import { playMcpTool } from './mcpTool'
import { askForm, playPermission } from './questions'
import { pause, type Stage } from './stage'
import type { Actions, Step } from './steps'
import { playApp, playBackground, playShell, playTool, playTools } from './tools'

export async function playSteps(steps: Step[], stage: Stage): Promise<void> {
  for (const step of steps) {
    // Actions such as image or plan never wait and so don't notice an abort themselves. This check
    // stops a cancelled turn before the next step.
    stage.turn.signal.throwIfAborted()
    await readSteers(stage)
    // Walks the table rather than the step's own keys, which keeps the action names typed. The
    // actions that a step lacks are skipped in play.
    for (const action of Object.keys(players) as (keyof Actions)[]) await play(action, step, stage)
  }
  // Catches messages that arrived during the last step. When that step is hold, the message that
  // released it is answered here.
  await readSteers(stage)
}

/**
 * The type parameter ties the value to the player of the same action. With a plain union,
 * TypeScript could not tell that the two belong together.
 */
async function play<Action extends keyof Actions>(
  action: Action,
  step: Partial<Actions>,
  stage: Stage,
): Promise<void> {
  const value = step[action]
  // Compares with undefined because falsy values are valid: a wait of 0 or an empty text must
  // still reach its player.
  if (value !== undefined) await players[action](value, stage)
}

const players: {
  [Action in keyof Actions]: (value: Actions[Action], stage: Stage) => Promise<void> | void
} = {
  say: (said, stage) => say(typeof said === 'string' ? { text: said, pause: 12 } : said, stage),
  think: async (text, stage) => {
    for (const piece of pieces(fillIn(text, stage))) {
      stage.transcript.think(piece)
      await pause(stage, 12)
    }
  },
  image: (image, { transcript }) => transcript.say({ type: 'image', ...image }),
  wait: (ms, stage) => pause(stage, ms),
  tool: playTool,
  tools: playTools,
  mcp: playMcpTool,
  shell: playShell,
  background: playBackground,
  delegate: playDelegates,
  permission: async (permission, stage) => {
    const allowed = await playPermission(permission, stage)
    await playSteps((allowed ? permission.allowed : permission.refused) ?? [], stage)
  },
  form: async (form, stage) => {
    const values = await askForm(form, stage)
    // A cancelled form yields undefined, which Object.assign ignores, so earlier values stay.
    // Submitted values replace earlier ones of the same name, "prompt" included.
    Object.assign(stage.values, values)
    await playSteps((values ? form.submitted : form.cancelled) ?? [], stage)
  },
  plan: (entries, { session }) =>
    session.update({
      sessionUpdate: 'plan',
      entries: entries.map((entry) => ({ priority: 'medium', ...entry })),
    }),
  todo: (content, stage) =>
    playTool(
      { name: 'todo__todo_write', input: { content }, output: 'The plan is noted.', takes: 200 },
      stage,
    ),
  app: playApp,
  notice: (message, stage) => sendStatus('notice', message, stage),
  progress: (message, stage) => sendStatus('progress', message, stage),
  title: (text, stage) => setTitle(stage.session, fillIn(text, stage)),
  fail: ({ code = -32603, message, data }) => {
    throw new RequestError(code, message, data)
  },
  hold: (_, { turn }) => turn.steered(),
  drop: (_, { session }) => session.cutViewers(),
  lose: (ms, stage) => {
    const lose = () => {
      stage.session.cutViewers()
      stage.turn.cancel()
    }
    // Not awaited, so the following steps play while the delay runs. If the turn is aborted first,
    // pause rejects; the empty handler keeps that from becoming an unhandled rejection.
    pause(stage, ms).then(lose, () => {})
  },
  deaf: (_, { session }) => {
    session.losesNextPrompt = true
  },
  crash: () => {
    process.stderr.write('fatal error: the agent was told to crash\n')
    process.exit(70)
  },
}

async function say({ text, pause: ms }: { text: string; pause: number }, stage: Stage) {
  for (const piece of pieces(fillIn(text, stage))) {
    stage.transcript.say({ type: 'text', text: piece })
    await pause(stage, ms)
  }
}

function sendStatus(type: 'notice' | 'progress', message: string, { session }: Stage): void {
  session.qemUpdate({ sessionUpdate: 'status_message', status: { type, message } })
}

/** Splits a text into chunks of three words with their white space, as a model streams them. */
const pieces = (text: string): string[] => text.match(/(?:\s*\S+){1,3}\s*|\s+/g) ?? []

/**
 * With the values { city: "Rome" }, "To {{ city }} by {{day}}" becomes "To Rome by {{day}}": an
 * unknown name keeps its placeholder.
 */
export const fillIn = (text: string, { values }: Pick<Stage, 'values'>): string =>
  text.replace(/{{\s*(\w+)\s*}}/g, (placeholder, name) => values[name] ?? placeholder)

/** Answers the messages that the user sent into the running turn. */
async function readSteers(stage: Stage): Promise<void> {
  const steers = stage.turn.takeSteers()
  if (steers.length === 0) return
  for (const { messageId, prompt } of steers) {
    stage.transcript.addPrompt(prompt, messageId, { steer: true })
    const said = prompt.map((item) => (item.type === 'text' ? item.text : 'an image')).join(' ')
    await say({ text: `Understood, I take that into account: “${said}”\n\n`, pause: 12 }, stage)
  }
  // More messages may have arrived meanwhile.
  await readSteers(stage)
}
