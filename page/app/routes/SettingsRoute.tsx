import { useLocation, useSearchParams } from 'react-router'
import { useFeatures } from '../../core/features/FeaturesProvider'
import { LocalInferenceSection } from '../../providers/localModels/LocalInferenceSection'
import { ModelsSection } from '../../providers/settings/ModelsSection'
import { useNavigation } from '../../shell/navigation/viewNavigator'
import { SettingsView } from '../../shell/settings/SettingsView'
import { navigationMessages } from '../../shell/sidebar/messages'
import { useCloseHandler } from './closeRoute'
import { PlainScreen } from './PlainScreen'
import { readRouteState } from './routeState'

/** Some sections of the settings have screens of their own. */
export function SettingsRoute() {
  const close = useCloseHandler()
  const setView = useNavigation()
  const { localInference } = useFeatures()
  const [query] = useSearchParams()
  const section = query.get('section') ?? readRouteState(useLocation()).section
  if (section === 'about' || section === 'update') {
    return <PlainScreen title={navigationMessages.itemAbout} />
  }
  if (section === 'aqo' || section === 'hox') {
    return <PlainScreen title={navigationMessages.itemAccount} />
  }
  return (
    <SettingsView
      onClose={close}
      viewOptions={{ section }}
      contents={{
        models: (
          <div className="flex flex-col gap-4">
            <ModelsSection setView={setView} />
            {localInference && <LocalInferenceSection />}
          </div>
        ),
      }}
    />
  )
}
