import { statSync } from 'node:fs'
import { agent, type LoadSessionResponse, type Stream } from '@agentclientprotocol/sdk/unstable'
import { addProductMethods, withErrorData } from './answers/answers'
import { extensionResults } from './extensions/configured'
import { forkSession, listPage, startSession } from './sessions/catalogue'
import { closeLiveSession, liveSession, replayHistory, type Viewer } from './sessions/live'
import { isAlive, readSession, removeSession, type SessionRecord } from './sessions/sessions'
import { changeSetting, settingOptions } from './sessions/settings'
import { answerPrompt } from './turns/prompt'
import { sendUsage } from './turns/usage'
import { version } from './version'

/** Serves one window's connection. `cut` drops it, as a broken network does. */
export function serveWindow(stream: Stream, cut: () => void): void {
  const app = agent({ name: 'qem' })

  app.onRequest('initialize', () => ({
    protocolVersion: 1,
    agentInfo: { name: 'qem', title: 'Qem development agent', version },
    agentCapabilities: {
      loadSession: true,
      promptCapabilities: { image: true, embeddedContext: true },
      mcpCapabilities: { http: true },
      sessionCapabilities: { list: {}, delete: {}, fork: {}, close: {} },
      _meta: { qem: { localInference: true, recipeParameterScopes: true } },
    },
  }))

  app.onRequest(
    'session/new',
    withErrorData(async ({ params }) => {
      requireFolder(params.cwd)
      const session = await startSession(params, viewer)
      return { sessionId: session.id, ...sessionState(session) }
    }),
  )
  app.onRequest(
    'session/load',
    withErrorData(({ params }) => {
      const session = readSession(params.sessionId)
      requireFolder(params.cwd)
      const live = liveSession(session.id)
      replayHistory(live, viewer)
      sendUsage(viewer, session)
      const activeRunId = live.runningTurn?.id ?? null
      live.update({ sessionUpdate: 'session_info_update', _meta: { qem: { activeRunId } } })
      return sessionState(session)
    }),
  )
  app.onRequest(
    'session/list',
    withErrorData(({ params }) => listPage(params)),
  )
  app.onRequest(
    'session/fork',
    withErrorData(({ params }) => {
      const session = forkSession(params)
      return { sessionId: session.id, ...sessionState(session) }
    }),
  )
  app.onRequest(
    'session/set_config_option',
    withErrorData(({ params: { sessionId, configId, value } }) => ({
      configOptions: settingOptions(changeSetting(sessionId, configId, String(value))),
    })),
  )
  app.onRequest(
    'session/prompt',
    withErrorData(({ params: { sessionId, prompt } }) => {
      readSession(sessionId)
      const live = liveSession(sessionId)
      if (live.losesNextPrompt) {
        live.losesNextPrompt = false
        viewer.cut()
        throw new Error('The connection broke before the prompt was read')
      }
      live.addViewer(viewer)
      return answerPrompt(live, prompt)
    }),
  )
  app.onNotification('session/cancel', ({ params: { sessionId } }) => {
    for (const turn of liveSession(sessionId).turns) turn.cancel()
  })
  app.onRequest(
    'session/close',
    withErrorData(({ params }) => closeLiveSession(params.sessionId)),
  )
  app.onRequest(
    'session/delete',
    withErrorData(async ({ params: { sessionId } }) => {
      const { runner } = readSession(sessionId)
      // Another process plays a turn of this chat. It can't be stopped from here and would go on
      // writing to the deleted session.
      if (runner !== undefined && runner !== process.pid && isAlive(runner))
        throw new Error('The chat is still at work in another window')
      const { idle } = liveSession(sessionId)
      closeLiveSession(sessionId)
      await idle
      removeSession(sessionId)
    }),
  )
  addProductMethods(app, () => viewer)

  const connection = app.connect(stream)
  const viewer: Viewer = { client: connection.client, gone: connection.signal, cut }
}

function requireFolder(path: string): void {
  if (!statSync(path, { throwIfNoEntry: false })?.isDirectory())
    throw new Error(`The working directory ${path} does not exist`)
}

const sessionState = (session: SessionRecord): LoadSessionResponse => ({
  configOptions: settingOptions(session),
  _meta: {
    recipe: session.recipe,
    userRecipeValues: session.recipeValues,
    extensionResults: extensionResults(session.extensions),
    workingDir: session.cwd,
  },
})
