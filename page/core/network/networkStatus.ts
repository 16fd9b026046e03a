import { useSyncExternalStore } from 'react'
import { createListeners } from '../listeners'
import { probeBackendReachable } from './probeBackend'

export type NetworkStatus = 'online' | 'offline'

const probeMs = 3000

const isSystemOnline = () => navigator.onLine !== false

let status: NetworkStatus = isSystemOnline() ? 'online' : 'offline'
const listeners = createListeners<[status: NetworkStatus]>()
let probes: ReturnType<typeof setInterval> | undefined

/** Catches an `online` event that was missed while there were no listeners. */
async function probe() {
  if (isSystemOnline() && (await probeBackendReachable())) setStatus('online')
}

function setProbing(on: boolean) {
  if (!on) {
    clearInterval(probes)
    probes = undefined
  } else probes ??= setInterval(probe, probeMs)
}

function setStatus(next: NetworkStatus) {
  if (next === status) return
  status = next
  setProbing(next === 'offline' && !listeners.isEmpty())
  listeners.tell(next)
}

const goOnline = () => setStatus('online')
const goOffline = () => setStatus('offline')

export const getNetworkStatus = () => status

/** Monitors the network only while there are listeners. */
export function subscribeNetworkStatus(listener: (status: NetworkStatus) => void): () => void {
  if (listeners.isEmpty()) {
    window.addEventListener('online', goOnline)
    window.addEventListener('offline', goOffline)
    setProbing(status === 'offline')
  }
  const stop = listeners.add(listener)
  return () => {
    stop()
    if (!listeners.isEmpty()) return
    window.removeEventListener('online', goOnline)
    window.removeEventListener('offline', goOffline)
    setProbing(false)
  }
}

export const useNetworkStatus = () => useSyncExternalStore(subscribeNetworkStatus, getNetworkStatus)
