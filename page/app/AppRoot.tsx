import { HashRouter } from 'react-router'
import { FeaturesProvider } from '../core/features/FeaturesProvider'
import { ModelAndProviderProvider } from '../providers/currentModel/ModelAndProviderProvider'
import { ThemeProvider } from '../ui/theme/ThemeProvider'
import { AppInner } from './AppInner'
import { findWindowKind, needsBackend } from './window/windowKind'

export default function AppRoot() {
  const application = (
    // Streamed text keeps interrupting a transition, so that leaving a chat would take seconds.
    <HashRouter useTransitions={false}>
      <AppInner />
    </HashRouter>
  )
  return (
    <ThemeProvider>
      {needsBackend(findWindowKind()) ? (
        <FeaturesProvider>
          <ModelAndProviderProvider>{application}</ModelAndProviderProvider>
        </FeaturesProvider>
      ) : (
        application
      )}
    </ThemeProvider>
  )
}
