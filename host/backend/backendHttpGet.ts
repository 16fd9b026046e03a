import { isRedirect } from '../web/redirects'
import { sendRequest, type WebAnswer } from '../web/sendRequest'

const bodyLimit = 4096

export interface HttpAnswer extends Omit<WebAnswer, 'body'> {
  /** Beginning of the body; missing for redirects. */
  body?: string
}

export type HttpGet = (
  url: string,
  options: { headers?: Record<string, string>; signal?: AbortSignal },
) => Promise<HttpAnswer>

/** Sends a GET request to a backend. Redirects are returned, not followed. */
export const backendHttpGet: HttpGet = async (url, options) => {
  try {
    const { body, ...answer } = await sendRequest(url, options)
    if (isRedirect(answer.status)) return answer
    let beginning = Buffer.alloc(0)
    for await (const chunk of body) {
      beginning = Buffer.concat([beginning, chunk])
      if (beginning.length >= bodyLimit) break
    }
    return { ...answer, body: beginning.toString().slice(0, bodyLimit) }
  } catch (error) {
    throw options.signal?.aborted ? new Error('Request aborted') : error
  }
}
