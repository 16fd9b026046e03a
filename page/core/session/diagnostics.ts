import { getAcpClient } from '../acp/connection'

/** Fetches the backend's report on a session and its system. Callers must validate its format. */
export async function getDiagnosticsReport(sessionId: string, level: 'full' | 'summary') {
  const { qem } = await getAcpClient()
  return (await qem.diagnosticsGet_unstable({ sessionId, level })).report
}
