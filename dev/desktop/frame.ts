import { readFileSync } from 'node:fs'
import { firstPage } from './browser'
import type { DevTools, DevToolsSession } from './devTools'
import type { PageNames } from './page/hostChannel'
import type { FromFrame, HostMessage, PageMessage } from './page/messages'
import { pageScript } from './page/pageScript'
import { createValueCodec } from './page/valueCodec'
import { tell } from './trace'

export const codec = createValueCodec()

export const names: PageNames = {
  post: 'desktopPost',
  receive: 'desktopReceive',
  // No server listens there: Chromium passes the request to this process. A loopback address,
  // because content policies always allow it.
  questionUrl: 'https://127.0.0.1:1/desktop',
}

export const receiveCall = (message: HostMessage): string =>
  `globalThis.${names.receive}?.(${JSON.stringify(codec.toText(message))})`

export interface AskedWindow {
  url: string
  frameName: string
  features: string
}

/** Handles the messages from the frames of a page. */
interface Listener {
  receive(message: FromFrame<PageMessage>): Promise<unknown> | undefined
  /** A frame has called `window.open()`. Chromium still has to check whether its sandbox allows that. */
  askForWindow(asked: AskedWindow): void
}

/** Connects a page with the host process, including its cross-site frames. */
export async function prepareFrame(
  devTools: DevTools,
  frame: DevToolsSession,
  preload: string | undefined,
  listener: Listener,
): Promise<void> {
  frame.on('Runtime.bindingCalled', ({ payload, executionContextId: contextId }) => {
    const message = codec.fromText(payload) as FromFrame<PageMessage>
    const { id } = message
    const answer = listener.receive(message)
    if (id === undefined) return
    const reply = (result: HostMessage) =>
      frame.post('Runtime.evaluate', { contextId, expression: receiveCall(result) })
    Promise.resolve(answer)
      .then((value) => reply({ id, value }))
      .catch((error) => reply({ id, error: String(error) }))
  })
  frame.on('Runtime.exceptionThrown', ({ exceptionDetails: { text, exception } }) => {
    // A page that is served from its sources reports to its server, which names source lines.
    if (!process.env.QEM_PAGE) tell(`An error in a page: ${exception?.description ?? text}`)
  })
  frame.on('Page.windowOpen', ({ url, windowName: frameName, windowFeatures }) =>
    listener.askForWindow({ url, frameName, features: windowFeatures.join() }),
  )
  frame.on('Target.attachedToTarget', async ({ sessionId }) => {
    const inner = devTools.session(sessionId)
    await prepareFrame(devTools, inner, undefined, listener).catch(() => {})
    inner.post('Runtime.runIfWaitingForDebugger')
  })
  const source = pageScript(names, firstPage, preload ? readFileSync(preload, 'utf8') : '')
  await Promise.all([
    frame.send('Page.enable'),
    frame.send('Runtime.enable'),
    frame.send('Runtime.addBinding', { name: names.post }),
    frame.send('Page.addScriptToEvaluateOnNewDocument', { source }),
    frame.send('Target.setAutoAttach', {
      autoAttach: true,
      waitForDebuggerOnStart: true,
      flatten: true,
      filter: [{ type: 'iframe' }],
    }),
  ])
}
