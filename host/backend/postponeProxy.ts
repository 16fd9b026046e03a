import { started } from '../app/firstWindow'
import { readProxy } from '../web/proxy'
import { windowSession } from '../windows/browsingSessions'
import { usesExternalBackend } from './external/usesExternalBackend'

/** Milliseconds in which a page connects once its backend has started. */
const connectingMs = 2000

/**
 * Lets the first window reach its local backend at once. With the system's proxy settings a browsing
 * session holds back all requests, even to this computer, until the proxy script has arrived, or for
 * half a minute if it is out of reach. Pictures and sites need the proxy, so it is used soon after.
 */
export async function postponeProxy(): Promise<void> {
  if (readProxy(process.env) || usesExternalBackend()) return
  await windowSession().setProxy({ mode: 'direct' })
  const useProxy = () => windowSession().setProxy({ mode: 'system' })
  void started.then(() => setTimeout(useProxy, connectingMs).unref())
}
