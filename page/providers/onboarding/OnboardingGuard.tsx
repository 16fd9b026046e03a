import { type ReactNode, useEffect, useEffectEvent, useState } from 'react'
import { useLocation, useNavigate } from 'react-router'
import { useConfig } from '../../core/config/ConfigProvider'
import { saveDefaultModel } from '../../core/providers/models'
import { listProviders } from '../../core/providers/providers'
import { telemetryKey } from '../../shell/notices/TelemetryConsentPrompt'
import { loadLater } from '../../ui/loadLater'
import { useModelAndProvider } from '../currentModel/ModelAndProviderProvider'
import { BackendErrorScreen } from './BackendErrorScreen'
import { type CheckResult, checkBackend } from './checkBackend'
import { OnboardingSuccess } from './OnboardingSuccess'
import { routesWithoutBackend } from './routesWithoutBackend'

const WelcomeScreen = loadLater(async () => (await import('./WelcomeScreen')).WelcomeScreen)

interface Props {
  /** Shown when the backend takes long to answer. */
  loadingLine?: ReactNode
  children: ReactNode
}

/** Shows the application once the backend answers and a provider is configured. */
export function OnboardingGuard({ loadingLine, children }: Props) {
  const { refreshCurrentModelAndProvider } = useModelAndProvider()
  const { upsert } = useConfig()
  const navigate = useNavigate()
  const { pathname } = useLocation()
  const [state, setState] = useState<CheckResult | { outcome: 'checking' }>({ outcome: 'checking' })
  const [connectedTo, setConnectedTo] = useState<string>()

  async function check() {
    setState({ outcome: 'checking' })
    const result = await checkBackend()
    // The first request for the model may have failed, as the backend was still starting.
    if (result.outcome === 'configured') void refreshCurrentModelAndProvider()
    setState(result)
  }
  const checkAtStart = useEffectEvent(check)
  useEffect(() => {
    void checkAtStart()
  }, [])

  /** Rejects on failure, which the form of the provider then shows. */
  async function makeDefault(id: string) {
    const metadata = (await listProviders()).find(({ name }) => name === id)?.metadata
    await saveDefaultModel(id, metadata?.default_model)
    await refreshCurrentModelAndProvider()
    setConnectedTo(metadata?.display_name || id)
  }

  async function finish(sharesUsageData: boolean) {
    await upsert(telemetryKey, sharesUsageData).catch((error) =>
      console.error('Failed to save telemetry preference:', error),
    )
    // Keep the `/pair` route: its first message or recipe may still be waiting.
    if (pathname !== '/pair') navigate('/', { replace: true })
    setState({ outcome: 'configured' })
  }

  if (state.outcome === 'checking')
    return (
      // The background of the later screens, so that the window doesn't flash.
      <div className="flex-1 bg-background-primary">{loadingLine}</div>
    )
  if (state.outcome === 'configured') return children
  if (state.outcome === 'failed') {
    const { external } = state
    if (external && routesWithoutBackend.includes(pathname)) return children
    return <BackendErrorScreen external={external} onRetry={check} />
  }
  if (connectedTo) return <OnboardingSuccess providerName={connectedTo} onFinish={finish} />
  return <WelcomeScreen onConfigured={makeDefault} />
}
