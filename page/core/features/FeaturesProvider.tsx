import { createContext, type ReactNode, useContext, useEffect, useState } from 'react'
import { subscribeAcpConnected } from '../acp/connection'
import { getServerCapabilities } from '../session/serverCapabilities'

interface Features {
  /** Whether the backend can run models on its own machine. */
  localInference: boolean
  isLoading: boolean
}

const FeaturesContext = createContext<Features | null>(null)

async function readFeatures(): Promise<Features> {
  try {
    const { localInference } = await getServerCapabilities()
    return { localInference, isLoading: false }
  } catch (error) {
    console.warn('[FeaturesContext] Failed to fetch features:', error)
    return { localInference: false, isLoading: false }
  }
}

/** Provides the optional features of the window's backend. */
export function FeaturesProvider({ children }: { children: ReactNode }) {
  const [features, setFeatures] = useState({ localInference: false, isLoading: true })
  useEffect(() => {
    const read = () => void readFeatures().then(setFeatures)
    read()
    return subscribeAcpConnected(read)
  }, [])
  return <FeaturesContext value={features}>{children}</FeaturesContext>
}

export function useFeatures(): Features {
  const features = useContext(FeaturesContext)
  if (!features) throw new Error('useFeatures must be used within a FeaturesProvider')
  return features
}
