/*
 * Keeps one model switcher for as long as the provider is mounted and shares its state and
 * operations through a React context. The current model is read on mount and again when the window
 * gets the focus. Components get state and operations as one object from the hook, which throws
 * outside the provider.
 */
import { createContext, type ReactNode, useContext, useEffect, useMemo, useState } from 'react'
import { useIntl } from 'react-intl'
import { useStore } from '../../core/store'
import { createModelSwitcher, type ModelSwitcher } from './modelSwitcher'

type ModelAndProviderContext = ReturnType<ModelSwitcher['get']> & ModelSwitcher['operations']

const Context = createContext<ModelAndProviderContext | null>(null)

/** Provides the model of new chats and functions to change models. */
export function ModelAndProviderProvider({ children }: { children: ReactNode }) {
  const intl = useIntl()
  // State rather than a plain call, so that all renders share one store and the effect below
  // doesn't run again.
  const [store] = useState(() => createModelSwitcher(intl))
  const current = useStore(store)
  const { operations } = store
  useEffect(() => {
    const refresh = () => void operations.refreshCurrentModelAndProvider()
    refresh()
    // Another window may have changed the model.
    window.addEventListener('focus', refresh)
    return () => window.removeEventListener('focus', refresh)
  }, [operations])
  const value = useMemo(() => ({ ...current, ...operations }), [current, operations])
  return <Context value={value}>{children}</Context>
}

export function useModelAndProvider(): ModelAndProviderContext {
  const value = useContext(Context)
  if (!value) throw new Error('useModelAndProvider must be used within a ModelAndProviderProvider')
  return value
}
