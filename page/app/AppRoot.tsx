import { HashRouter } from 'react-router'
import { FeaturesProvider } from '../core/features/FeaturesProvider'
import { ModelAndProviderProvider } from '../providers/currentModel/ModelAndProviderProvider'
import { ThemeProvider } from '../ui/theme/ThemeProvider'
import { AppInner } from './AppInner'
import { findWindowKind, needsBackend } from './window/windowKind'

export default function AppRoot() {
  const application = (
    <HashRouter>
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
