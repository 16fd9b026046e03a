import { randomUUID } from 'node:crypto'
import { liveSession } from '../sessions/live'
import { createSession } from '../sessions/sessions'
import { unixSeconds } from '../state/time'
import { pause, type Stage } from './stage'
import type { Actions } from './steps'
import { startTool } from './tools'
import { Transcript, textContent } from './transcript'

export async function playDelegates(tasks: Actions['delegate'], stage: Stage): Promise<void> {
  const calls = tasks.map((task) => {
    const input = { instructions: task.instructions }
    return { call: startTool({ name: 'delegate', input }, stage), task }
  })
  await Promise.all(
    calls.map(async ({ call, task }, position) => {
      const subagent = runSubagent(task, stage)
      const data = {
        type: 'subagent_tool_request',
        subagent_id: subagent,
        tool_call: { name: 'developer__shell', arguments: { command: 'ls' } },
      }
      stage.transcript.notify(call.id, { type: 'message', params: { level: 'info', data } })
      await pause(stage, 1200 * (position + 1))
      stage.transcript.finishCall(call.id, { content: [textContent(task.answer)] })
    }),
  )
}

/** Returns the id of the subagent's session. */
function runSubagent(task: Actions['delegate'][number], { record }: Stage): string {
  const { cwd, providerId, modelId, thinkingEffort, extensions } = record
  const title = task.instructions.slice(0, 60)
  const settings = { cwd, title, providerId, modelId, thinkingEffort, extensions }
  const { id } = createSession({ ...settings, type: 'subagent' })
  const transcript = new Transcript(liveSession(id), unixSeconds())
  transcript.addPrompt([{ type: 'text', text: task.instructions }], `msg_${randomUUID()}`)
  transcript.say({ type: 'text', text: task.answer })
  return id
}
