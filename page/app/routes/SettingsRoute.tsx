/*
 * Chooses between the settings screen and the separate about and account screens. The section
 * comes from the query or from the route state, so links and in-app navigation can both name one.
 * For the settings proper, this route assembles the contents of the tabs and passes them in, which
 * leaves `SettingsView` to receive the features' components as props.
 */
import { useLocation, useSearchParams } from 'react-router'
import { tryRecognition } from '../../chat/voice/dictation/tryRecognition'
import { LiveVoiceHint } from '../../chat/voice/live/LiveVoiceHint'
import { useFeatures } from '../../core/features/FeaturesProvider'
import { LocalInferenceSection } from '../../providers/localModels/LocalInferenceSection'
import { ModelsSection } from '../../providers/modelSettings/ModelsSection'
import { AppTab } from '../../settings/app/AppTab'
import { ChatSettings } from '../../settings/chat/ChatSettings'
import { KeyboardShortcutsSection } from '../../settings/keyboard/KeyboardShortcutsSection'
import { SettingsView } from '../../settings/screen/SettingsView'
import { useNavigation } from '../../shell/navigation/viewNavigator'
import { AboutRoute } from './AboutRoute'
import { AccountRoute } from './AccountRoute'
import { useCloseHandler } from './closeRoute'
import { readRouteState } from './routeState'

/** Some sections have screens of their own, which show in place of the settings. */
export function SettingsRoute() {
  const close = useCloseHandler()
  const setView = useNavigation()
  const { localInference } = useFeatures()
  const [query] = useSearchParams()
  const section = query.get('section') ?? readRouteState(useLocation()).section
  // The section goes along as the place to scroll to: `?section=update` opens the about screen at
  // its 'update' part.
  if (section === 'about' || section === 'update') return <AboutRoute section={section} />
  // Here the section doubles as the name of the account tab to open first, so both names must be
  // valid `AccountTab` values.
  if (section === 'aqo' || section === 'hox') return <AccountRoute tab={section} />
  // Any other section, or none, gets this far and is left for `SettingsView` to interpret.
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
        chat: <ChatSettings liveVoiceHint={<LiveVoiceHint />} tryRecognition={tryRecognition} />,
        keyboard: <KeyboardShortcutsSection />,
        app: <AppTab />,
      }}
    />
  )
}
