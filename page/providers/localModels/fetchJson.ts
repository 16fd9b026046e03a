/** An error for a failed HTTP response, such as "404 Not Found". */
export const httpError = ({ status, statusText }: Response) =>
  new Error(`${status} ${statusText}`.trim())

export async function fetchJsonWithTimeout(url: string, timeoutMs: number): Promise<unknown> {
  const response = await fetch(url, { signal: AbortSignal.timeout(timeoutMs) })
  if (!response.ok) throw httpError(response)
  return response.json()
}
