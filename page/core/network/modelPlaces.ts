import { useEffect, useSyncExternalStore } from 'react'
import { readCustomProvider } from '../providers/customProviders'
import { readProviderConfig } from '../providers/providerConfig'
import { getProvider, localProvider } from '../providers/providers'
import { createStore } from '../store'
import { getNetworkStatus, subscribeNetworkStatus, useNetworkStatus } from './networkStatus'

/** Whether a provider's models run on this machine, by provider id. Unknown means `away`. */
const places = createStore<Record<string, 'here' | 'away'>>({})

const holdsAddress = (key: string) => /_(HOST|URL|ENDPOINT)$/.test(key)

/** Accepts addresses as users enter them, with or without scheme and port. */
export function isLoopback(address: string): boolean {
  const url = /^\w+:\/\//.test(address) ? address : `http://${address}`
  if (!URL.canParse(url)) return false
  return /^(localhost|127(\.\d+){3}|\[::1\]|0\.0\.0\.0)$/.test(new URL(url).hostname)
}

async function readAddresses(providerId: string): Promise<(string | null)[]> {
  const { provider_type, metadata } = await getProvider(providerId)
  if (provider_type === 'Custom') return [(await readCustomProvider(providerId)).provider.apiUrl]
  const fields = await readProviderConfig(providerId)
  return metadata.config_keys
    .filter(({ name }) => holdsAddress(name))
    .map((key) => fields.find(({ key: name }) => name === key.name)?.value || key.default)
}

const isBackendHere = () =>
  !appConfig.get('QEM_EXTERNAL_BACKEND') ||
  isLoopback(appConfig.get('QEM_EXTERNAL_BACKEND_URL') ?? '')

export async function findModelPlace(providerId: string): Promise<'here' | 'away'> {
  if (!isBackendHere()) return 'away'
  const addresses = providerId === localProvider ? ['localhost'] : await readAddresses(providerId)
  const isHere = addresses.length > 0 && addresses.every((address) => isLoopback(address ?? ''))
  return isHere ? 'here' : 'away'
}

/**
 * Whether the machine is offline and the provider's models need the network. Local models count as
 * remote until `useWaitsForNetwork` has looked up their address.
 */
export const waitsForNetwork = (providerId: string | undefined): boolean =>
  getNetworkStatus() === 'offline' && places.get()[providerId ?? ''] !== 'here'

export function subscribeWaitsForNetwork(listener: () => void): () => void {
  const stops = [subscribeNetworkStatus(listener), places.subscribe(listener)]
  return () => {
    for (const stop of stops) stop()
  }
}

/** Like `waitsForNetwork`, but also looks up whether the models are local. */
export function useWaitsForNetwork(providerId: string | undefined): boolean {
  const isOffline = useNetworkStatus() === 'offline'
  useEffect(() => {
    if (!isOffline || !providerId) return
    findModelPlace(providerId).then(
      (found) => places.set({ [providerId]: found }),
      (error) => console.warn('Nobody knows where these models run:', providerId, error),
    )
  }, [isOffline, providerId])
  return useSyncExternalStore(subscribeWaitsForNetwork, () => waitsForNetwork(providerId))
}
