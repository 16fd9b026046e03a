/*
 * Plays tool calls, some only imitated and some with real effects. The players open a call with
 * startTool and close it under the same id through the transcript; in between, they pause, run a
 * command, start a job or save an app. Notifications sent meanwhile reach viewers but are not
 * stored, so the final content must stand on its own. If a player throws, its call stays open
 * until playTurn fails it.
 */
import { randomUUID } from 'node:crypto'
import { appUri, listApps, saveApp } from '../extensions/apps'
import { startJob } from '../jobs/jobs'
import { runCommand } from './command'
import { pause, type Stage } from './stage'
import type { Actions, ToolStep } from './steps'
import { type ToolCall, textContent } from './transcript'

const shellTool = { name: 'developer__shell', kind: 'execute' } as const

export async function playTool(tool: ToolStep, stage: Stage): Promise<void> {
  const call = startTool(tool, stage)
  await finishTool(call, tool, stage)
}

export async function playTools(tools: ToolStep[], stage: Stage): Promise<void> {
  // All calls are opened before the first one can finish, so they overlap for viewers. Calls of
  // 600 and 200 ms take about 600 ms together.
  const calls = tools.map((tool) => ({ tool, call: startTool(tool, stage) }))
  await Promise.all(calls.map(({ call, tool }) => finishTool(call, tool, stage)))
}

export function startTool({ name, input = {}, kind }: ToolStep, { transcript }: Stage): ToolCall {
  const call = { id: `call_${randomUUID()}`, name, input, kind }
  transcript.startCall(call)
  return call
}

export async function finishTool(call: ToolCall, tool: ToolStep, stage: Stage): Promise<void> {
  const { log = [], progress = [], output = 'Done.', rawOutput, fails, takes = 600 } = tool
  const { transcript } = stage
  // Spreads the duration evenly over the notifications plus a last wait. Two log lines in 600 ms
  // give a share of 200: they go out at 0 and 200 ms, and the call finishes at 600.
  const share = takes / (log.length + progress.length + 1)
  for (const data of log) {
    transcript.notify(call.id, { type: 'message', params: { level: 'info', data } })
    await pause(stage, share)
  }
  for (const params of progress) {
    transcript.notify(call.id, {
      type: 'progress',
      params: { progressToken: call.id, ...params },
    })
    await pause(stage, share)
  }
  await pause(stage, share)
  transcript.finishCall(call.id, { failed: fails, content: [textContent(output)], rawOutput })
}

export async function playShell(command: string, stage: Stage): Promise<void> {
  const { transcript, record, turn } = stage
  const call = startTool({ ...shellTool, input: { command } }, stage)
  let sequence = 0
  let output = ''
  const exitCode = await runCommand(command, {
    cwd: record.cwd,
    signal: turn.signal,
    onOutput: (chunk) => {
      // The whole output is collected because live chunks are not stored; the finished call needs
      // the full text for the history.
      output += chunk.output
      const params = { sequence: sequence++, chunks: [chunk], truncated: false }
      transcript.notify(call.id, { type: 'live_output', params })
    },
  })
  // The note about the exit code goes into the text alone; rawOutput keeps the output unaltered
  // and the code as a separate field.
  const ending = exitCode === 0 ? '' : `\nThe command ended with exit code ${exitCode}.`
  transcript.finishCall(call.id, {
    failed: exitCode !== 0,
    content: [textContent(output + ending)],
    rawOutput: { exitCode, output },
  })
}

/**
 * The call finishes as soon as the job has started, not when it ends. Unlike playShell, this
 * passes no turn signal on.
 */
export async function playBackground(command: string, stage: Stage): Promise<void> {
  const call = startTool({ ...shellTool, input: { command, background: true } }, stage)
  const job = await startJob(command, stage.record)
  const output = `Started in the background as process ${job.pid}. Its output goes to ${job.logPath}`
  stage.transcript.finishCall(call.id, { content: [textContent(output)] })
}

export async function playApp({ name, html }: Actions['app'], stage: Stage): Promise<void> {
  const call = startTool({ name: 'apps__create_app', input: { name }, kind: 'edit' }, stage)
  await pause(stage, 400)
  // Must be checked before saving, because afterwards the app would be found in the list and a new
  // one would be announced as updated.
  const isNew = !listApps().some((app) => app.name === name)
  saveApp(name, html)
  stage.transcript.notify(call.id, {
    type: 'platform_event',
    params: {
      extension: 'apps',
      event_type: isNew ? 'app_created' : 'app_updated',
      app_name: name,
    },
  })
  stage.transcript.finishCall(call.id, {
    content: [textContent(`Created the app "${name}".`)],
    mcpApp: { resourceUri: appUri(name), extensionName: 'apps', toolName: 'create_app' },
  })
}
