/*
 * Puts questions to the user in the middle of a turn and waits for the answers. playPermission
 * opens a tool call, lets mayRun decide by a stored rule or by asking, and then plays the call or
 * closes it as failed. askForm sends a form's schema and returns what was submitted. Both
 * questions carry the turn's signal, so cancelling the turn also ends the wait.
 */
import type { PermissionOption, RequestPermissionRequest } from '@agentclientprotocol/sdk/unstable'
import { z } from 'zod'
import { toolRules } from '../state/configuration'
import type { Stage } from './stage'
import type { Actions } from './steps'
import { finishTool, startTool } from './tools'
import { type ToolCall, textContent } from './transcript'

/** Resolves with whether the user allowed the tool to run. */
export async function playPermission(
  { tool, prompt }: Actions['permission'],
  stage: Stage,
): Promise<boolean> {
  // Opened before the question, because the permission request refers to the call by its id.
  const call = startTool(tool, stage)
  const granted = await mayRun(call, prompt, stage)
  if (granted) await finishTool(call, tool, stage)
  else {
    const content = [textContent('The user did not allow this call.')]
    stage.transcript.finishCall(call.id, { failed: true, content })
  }
  return granted
}

/**
 * mayRun compares the optionId values literally, so a renamed id must be changed there too, or
 * choosing it would count as a refusal.
 */
const permissionOptions: PermissionOption[] = [
  { optionId: 'allow_once', kind: 'allow_once', name: 'Allow once' },
  { optionId: 'allow_always', kind: 'allow_always', name: 'Always allow' },
  { optionId: 'reject_once', kind: 'reject_once', name: 'Refuse' },
  { optionId: 'reject_always', kind: 'reject_always', name: 'Always refuse' },
]

async function mayRun(call: ToolCall, prompt: string | undefined, stage: Stage): Promise<boolean> {
  // Rules are kept by full tool name. Without one of the two values below, the user is asked.
  const rule = toolRules.read()[call.name]
  if (rule === 'always_allow') return true
  if (rule === 'never_allow') return false

  const question: RequestPermissionRequest = {
    sessionId: stage.session.id,
    toolCall: {
      toolCallId: call.id,
      title: call.name,
      rawInput: call.input,
      content: prompt ? [textContent(prompt)] : [],
      _meta: { qem: { toolCall: { toolName: call.name } } },
    },
    options: permissionOptions,
  }
  const { outcome } = await stage.session.ask(
    (client, signal) =>
      client.request('session/request_permission', question, {
        cancellationSignal: signal,
        stopWaitingOnCancel: true,
      }),
    stage.turn.signal,
  )
  // Dismissing the question cancels the whole turn, not just this call. The throw leaves the call
  // open for playTurn to close as cancelled, and keeps the steps for a refusal from playing.
  if (outcome.outcome === 'cancelled') {
    stage.turn.cancel()
    stage.turn.signal.throwIfAborted()
  }
  const choice = 'optionId' in outcome ? outcome.optionId : undefined
  if (choice === 'allow_always' || choice === 'reject_always') {
    toolRules.change((rules) => {
      // After "Always allow", the next call of the same tool returns true at the rule check above,
      // without a question.
      rules[call.name] = choice === 'allow_always' ? 'always_allow' : 'never_allow'
    })
  }
  return choice === 'allow_once' || choice === 'allow_always'
}

const formAnswer = z.looseObject({
  action: z.string(),
  content: z.record(z.string(), z.unknown()).nullish(),
})

/** Resolves with the submitted values as strings, or undefined when the user cancelled. */
export async function askForm(
  { message, schema }: Actions['form'],
  { session, turn }: Stage,
): Promise<Record<string, string> | undefined> {
  const question = { mode: 'form', sessionId: session.id, message, requestedSchema: schema }
  const answer = await session.ask(
    (client, signal) =>
      client.request<unknown>('elicitation/create', question, {
        cancellationSignal: signal,
        stopWaitingOnCancel: true,
      }),
    turn.signal,
  )
  const { action, content } = formAnswer.parse(answer)
  // An accepted form without content still returns an object, though an empty one, so the caller
  // plays the submitted branch.
  if (action !== 'accept') return undefined
  // Placeholders need strings: 3 becomes "3" and true becomes "true", while a string is kept as it
  // is, since JSON.stringify would put quotes around it.
  return Object.fromEntries(
    Object.entries(content ?? {}).map(([name, value]) => [
      name,
      typeof value === 'string' ? value : JSON.stringify(value),
    ]),
  )
}
