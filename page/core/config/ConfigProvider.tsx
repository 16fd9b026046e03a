/*
 * Creates a configuration store for the mounted provider and offers its state and operations to
 * components through a context. The store is loaded on mounting and by the connection's
 * subscription, and refreshed when the window gets the focus. Components read the merged value
 * with `useConfig`.
 */
import { createContext, type ReactNode, useContext, useEffect, useMemo, useState } from 'react'
import { subscribeAcpConnected } from '../acp/connection'
import { useStore } from '../store'
import { type ConfigState, type ConfigStore, createConfigStore } from './configStore'

type ConfigContextValue = ConfigState & ConfigStore['operations']

const ConfigContext = createContext<ConfigContextValue | null>(null)

/** Holds the window's copy of the backend's configuration, providers and extensions. */
export function ConfigProvider({ children }: { children: ReactNode }) {
  // The factory is passed without calling it, so React uses it for the initial state only and
  // later renders keep the same store.
  const [store] = useState(createConfigStore)
  const state = useStore(store)
  useEffect(() => {
    void store.load()
    // The returned function ends the subscription on unmounting.
    return subscribeAcpConnected(store.load)
  }, [store])
  useEffect(() => {
    const { refreshConfig, getExtensions } = store.operations
    /** Another window may have changed settings or extensions. */
    function refresh() {
      // An empty list is taken as not loaded yet.
      const isLoaded = store.get().extensionsList.length > 0
      if (!isLoaded) return
      Promise.all([refreshConfig(), getExtensions(true)]).catch((error) =>
        console.error('Failed to refresh the configuration:', error),
      )
    }
    window.addEventListener('focus', refresh)
    return () => window.removeEventListener('focus', refresh)
  }, [store])
  // Memoized so that consumers don't render again when only the provider's parent does.
  const value = useMemo(() => ({ ...state, ...store.operations }), [state, store])
  return <ConfigContext value={value}>{children}</ConfigContext>
}

export function useConfig(): ConfigContextValue {
  const value = useContext(ConfigContext)
  if (!value) throw new Error('useConfig must be used within a ConfigProvider')
  return value
}
