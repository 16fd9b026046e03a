import { getAcpClient } from '../acp/connection'

/** What the backend knows of a session and its surroundings. Its form is for the caller to check. */
export async function getDiagnosticsReport(sessionId: string, level: 'full' | 'summary') {
  const { qem } = await getAcpClient()
  return (await qem.diagnosticsGet_unstable({ sessionId, level })).report
}
