import type { OnHeadersReceivedListenerDetails } from 'electron'
import type { Protocol } from '../../node_modules/playwright-core/types/protocol'
import { app } from './app'
import { openConnection } from './connection'
import type { DevToolsSession } from './devTools'
import { DesktopEvent } from './emitter'
import { codec, names } from './frame'
import type { FromFrame, PageQuestion } from './page/messages'
import { proxySwitches } from './proxy'
import type { WebContents } from './webContents'

type Paused = Protocol.Fetch.requestPausedPayload
type ResourceType = OnHeadersReceivedListenerDetails['resourceType']

const resourceTypes: Partial<Record<Paused['resourceType'], ResourceType>> = {
  Document: 'subFrame',
  Stylesheet: 'stylesheet',
  Script: 'script',
  Image: 'image',
  Font: 'font',
  XHR: 'xhr',
  Fetch: 'xhr',
  Ping: 'ping',
  CSPViolationReport: 'cspReport',
  Media: 'media',
}

/** Lets `contents` and its session intercept the page's requests. */
export async function serveNetwork(
  page: DevToolsSession,
  mainFrameId: string,
  contents: WebContents,
): Promise<void> {
  page.on('Fetch.requestPaused', (paused) => {
    const { requestId, request, frameId, resourceType } = paused
    const isMainFrame = resourceType === 'Document' && frameId === mainFrameId
    if (request.url === names.questionUrl) {
      answerQuestion(page, paused, contents)
    } else if (paused.responseStatusCode !== undefined) {
      changeHeaders(page, paused, contents, isMainFrame)
    } else if (isMainFrame && !paused.redirectedRequestId && !contents.mayNavigate(request.url)) {
      page.post('Fetch.failRequest', { requestId, errorReason: 'Aborted' })
    } else {
      page.post('Fetch.continueRequest', { requestId })
    }
  })
  page.on('Security.certificateError', async ({ eventId, errorType, requestURL }) => {
    const isAccepted = await acceptsCertificate(contents, new URL(requestURL), errorType)
    const action = isAccepted ? 'continue' : 'cancel'
    page.post('Security.handleCertificateError', { eventId, action })
  })
  const asked = new Set<string>()
  page.on('Fetch.authRequired', ({ requestId, request, authChallenge }) => {
    const firstAuthAttempt = !asked.has(requestId)
    asked.add(requestId)
    const authChallengeResponse = askForLogin(
      contents,
      request.url,
      authChallenge,
      firstAuthAttempt,
    )
    page.post('Fetch.continueWithAuth', { requestId, authChallengeResponse })
  })
  await Promise.all([
    page.send('Fetch.enable', {
      handleAuthRequests: true,
      patterns: [
        { urlPattern: names.questionUrl },
        // A proxy's question is only told for requests that were paused before they were sent.
        { urlPattern: '*', resourceType: proxySwitches().length > 0 ? undefined : 'Document' },
        { urlPattern: '*', requestStage: 'Response' },
      ],
    }),
    page.send('Security.enable'),
    page.send('Security.setOverrideCertificateErrors', { override: true }),
  ])
}

/** Without a listener that has a name and password, nobody is asked for them. */
function askForLogin(
  { forHost }: WebContents,
  url: string,
  { source, origin, scheme, realm }: Protocol.Fetch.AuthChallenge,
  firstAuthAttempt: boolean,
): Protocol.Fetch.AuthChallengeResponse {
  const { hostname: host, port } = new URL(origin)
  const server = { isProxy: source === 'Proxy', scheme, host, port: Number(port), realm }
  let login: Protocol.Fetch.AuthChallengeResponse = { response: 'CancelAuth' }
  const answer = (username?: string, password?: string) => {
    if (username !== undefined) login = { response: 'ProvideCredentials', username, password }
  }
  app.emit('login', new DesktopEvent(), forHost, { url, firstAuthAttempt }, server, answer)
  return login
}

async function answerQuestion(
  page: DevToolsSession,
  { requestId, request }: Paused,
  contents: WebContents,
): Promise<void> {
  const bytes = request.postDataEntries?.map((entry) => Buffer.from(entry.bytes ?? '', 'base64'))
  const question = codec.fromText(Buffer.concat(bytes ?? []).toString('utf8'))
  const answer = await contents
    .answer(question as FromFrame<PageQuestion>)
    .then(codec.toText)
    .catch((error) => {
      // The page continues without an answer. In the host process the error counts as uncaught.
      process.nextTick(() => {
        throw error
      })
      return codec.toText(undefined)
    })
  page.post('Fetch.fulfillRequest', {
    requestId,
    responseCode: 200,
    responseHeaders: [
      { name: 'Access-Control-Allow-Origin', value: '*' },
      { name: 'Content-Type', value: 'text/plain; charset=utf-8' },
    ],
    body: Buffer.from(answer).toString('base64'),
  })
}

async function changeHeaders(
  page: DevToolsSession,
  { requestId, request, resourceType, ...response }: Paused,
  { id, session }: WebContents,
  isMainFrame: boolean,
): Promise<void> {
  const responseHeaders: Record<string, string[]> = {}
  for (const { name, value } of response.responseHeaders ?? []) {
    responseHeaders[name] = [...(responseHeaders[name] ?? []), value]
  }
  const statusCode = response.responseStatusCode ?? 0
  const changed = await session.changeHeaders({
    id,
    webContentsId: id,
    url: request.url,
    method: request.method,
    referrer: request.headers.Referer ?? '',
    timestamp: Date.now(),
    resourceType: isMainFrame ? 'mainFrame' : (resourceTypes[resourceType] ?? 'other'),
    statusCode,
    statusLine: `HTTP/1.1 ${statusCode} ${response.responseStatusText ?? ''}`,
    responseHeaders,
  })
  const headers = Object.entries(changed).flatMap(([name, values]) =>
    [values].flat().map((value) => ({ name, value })),
  )
  page.post('Fetch.continueResponse', {
    requestId,
    responseCode: statusCode,
    responseHeaders: headers,
  })
}

/**
 * Asks the session's verify handler first. A refused certificate can still be allowed by a listener
 * to the application's `certificate-error` event.
 */
async function acceptsCertificate({ session, forHost }: WebContents, url: URL, errorType: string) {
  // Chromium's event doesn't include the certificate, so fetch it over a separate connection.
  const connection = await openConnection(url).catch(() => undefined)
  connection?.socket.destroy()
  const certificate = connection?.certificate
  if (!certificate) return false
  const error = errorType.replace(/^net::/, '')
  if (await session.acceptsCertificate(url.hostname, certificate, error)) return true
  return new Promise<boolean>((resolve) => {
    const event = new DesktopEvent()
    const details = [url.href, `net::${error}`, certificate, resolve]
    app.emit('certificate-error', event, forHost, ...details)
    if (!event.defaultPrevented) resolve(false)
  })
}
