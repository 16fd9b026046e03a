import { net } from 'electron'
import { isRedirect } from './redirects'

const bodyLimit = 4096

export interface HttpAnswer {
  status: number
  statusText: string
  header: (name: string) => string | null
  /** Where a redirect leads. */
  location: string | null
  /** The beginning of the body; redirects have none. */
  body?: string
}

export type HttpGet = (
  url: string,
  options: { headers?: Record<string, string>; signal?: AbortSignal },
) => Promise<HttpAnswer>

type Headers = Record<string, string | string[] | undefined>

/**
 * One GET through the default browsing session, so that its proxy and certificate check apply.
 * Redirects are answered, not followed; cookies and credentials stay here.
 */
export const backendHttpGet: HttpGet = (url, { headers, signal }) =>
  new Promise((resolve, reject) => {
    const request = net.request({ url, headers, redirect: 'manual', credentials: 'omit' })
    const abort = () => {
      reject(new Error('Request aborted'))
      request.abort()
    }
    if (signal?.aborted) return abort()
    signal?.addEventListener('abort', abort)
    request.on('close', () => signal?.removeEventListener('abort', abort))
    request.on('error', reject)

    const answerRedirect = (status: number, received: Headers, location: string | null) => {
      resolve({ status, statusText: '', header: lookUp(received), location })
      request.abort()
    }
    request.on('redirect', (status, _method, location, received) =>
      answerRedirect(status, received, location),
    )
    request.on('response', (response) => {
      const { statusCode: status, statusMessage: statusText } = response
      const header = lookUp(response.headers)
      // The runtime reports a redirect without a target as an ordinary answer.
      if (isRedirect(status)) return answerRedirect(status, response.headers, header('location'))

      const chunks: Buffer[] = []
      let size = 0
      response.on('data', (chunk) => {
        if (size < bodyLimit) chunks.push(chunk)
        size += chunk.length
      })
      response.on('error', reject)
      response.on('end', () => {
        const body = Buffer.concat(chunks).toString('utf8').slice(0, bodyLimit)
        resolve({ status, statusText, header, location: null, body })
      })
    })
    request.end()
  })

function lookUp(headers: Headers): HttpAnswer['header'] {
  const byName = new Map(
    Object.entries(headers).map(([name, value]) => [name.toLowerCase(), value]),
  )
  return (name) => [byName.get(name.toLowerCase())].flat()[0] ?? null
}
