import { type ReactNode, useEffect, useEffectEvent, useState } from 'react'
import { useLocation, useNavigate } from 'react-router'
import { useConfig } from '../../core/config/ConfigProvider'
import { requireAcceptedKey } from '../../core/providers/checkProvider'
import { saveDefaultModel } from '../../core/providers/models'
import { listProviders } from '../../core/providers/providers'
import { telemetryKey } from '../../shell/notices/TelemetryConsentPrompt'
import { loadLater } from '../../ui/loadLater'
import { useModelAndProvider } from '../context/ModelAndProviderProvider'
import { BackendErrorScreen } from './BackendErrorScreen'
import { type CheckResult, checkBackend } from './checkBackend'
import { OnboardingSuccess } from './OnboardingSuccess'

const WelcomeScreen = loadLater(async () => (await import('./WelcomeScreen')).WelcomeScreen)

/** Where the user signs in to an external site again, or leaves it. */
const accountRoutes = ['/settings', '/account', '/aqo-account']

interface Props {
  /** Shown when the backend is slow to answer. */
  loadingLine?: ReactNode
  children: ReactNode
}

/** Shows the application once its backend answers and has a provider for new chats. */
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
    // The page asked for the model at its start, when perhaps nobody answered yet.
    if (result.outcome === 'configured') void refreshCurrentModelAndProvider()
    setState(result)
  }
  const checkAtStart = useEffectEvent(check)
  useEffect(() => {
    void checkAtStart()
  }, [])

  /** A failure is shown where the provider was set up. */
  async function makeDefault(id: string) {
    await requireAcceptedKey(id)
    const metadata = (await listProviders()).find(({ name }) => name === id)?.metadata
    await saveDefaultModel(id, metadata?.default_model)
    await refreshCurrentModelAndProvider()
    setConnectedTo(metadata?.display_name || id)
  }

  async function finish(sharesUsageData: boolean) {
    await upsert(telemetryKey, sharesUsageData).catch((error) =>
      console.error('Failed to save telemetry preference:', error),
    )
    // A first message or a recipe may have waited there all the time.
    if (pathname !== '/pair') navigate('/', { replace: true })
    setState({ outcome: 'configured' })
  }

  if (state.outcome === 'checking')
    return (
      // The background of the screens to come, so that the window doesn't change its colour.
      <div className="flex-1 bg-background-primary">
        <div className="animate-[fade-in_200ms_500ms_backwards]">{loadingLine}</div>
      </div>
    )
  if (state.outcome === 'configured') return children
  if (state.outcome === 'failed') {
    const { external } = state
    if (external && accountRoutes.includes(pathname)) return children
    return <BackendErrorScreen external={external} onRetry={check} />
  }
  if (connectedTo) return <OnboardingSuccess providerName={connectedTo} onFinish={finish} />
  return <WelcomeScreen onConfigured={makeDefault} />
}
