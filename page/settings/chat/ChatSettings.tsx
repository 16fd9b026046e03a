/*
 * Lays out the chat page of the settings as a column of cards. The component keeps no state of its
 * own: it hands the live voice hint and the recognition test it is given to the sections that show
 * them, and each section reads and writes its own setting. The three small switches at the end go
 * through the global host bridge, two of them as named settings and the spellchecker through its
 * own pair of bridge functions.
 */
import type { ReactNode } from 'react'
import { useIntl } from 'react-intl'
import type { VoiceTranscript } from '../../../bridge/records/voice'
import { useSetting } from '../../core/settings/useSetting'
import { ModeSelection } from '../../extensions/permissions/ModeSelection'
import { Card } from '../../ui/Card'
import { TitledCard } from '../../ui/TitledCard'
import { SettingSwitch } from '../SettingSwitch'
import { useHostSwitch } from '../useHostSwitch'
import { DictationSettings } from './dictation/DictationSettings'
import { QemhintsSection } from './hints/QemhintsSection'
import { LiveVoiceSettings } from './LiveVoiceSettings'
import { MemoryPanel } from './memory/MemoryPanel'
import {
  messageActionsToggleMessages,
  chatSettingsMessages as messages,
  quickRepliesToggleMessages,
  spellcheckToggleMessages,
} from './messages'
import { ResponseStylesSection } from './ResponseStylesSection'
import { SecurityToggle } from './security/SecurityToggle'
import { KestroVoiceSettings } from './voice/KestroVoiceSettings'

interface Props {
  /** Tells why live voice can't be used yet, if so. */
  liveVoiceHint: ReactNode
  /** Tests the voice service by sending it a moment of silence. */
  tryRecognition: () => Promise<VoiceTranscript>
}

/**
 * Both props are only passed on, so the caller decides when live voice counts as usable and how a
 * recognition test runs.
 */
export function ChatSettings({ liveVoiceHint, tryRecognition }: Props) {
  const { formatMessage } = useIntl()
  return (
    <div className="flex flex-col gap-4">
      <TitledCard
        title={formatMessage(messages.modeTitle)}
        description={formatMessage(messages.modeDescription)}
      >
        <ModeSelection />
      </TitledCard>
      <PlainCard>
        <QemhintsSection />
      </PlainCard>
      <PlainCard>
        <KestroVoiceSettings tryRecognition={tryRecognition} />
        {/* The hint of live voice mentions the settings above. */}
        <LiveVoiceSettings hint={liveVoiceHint} />
        <DictationSettings />
        <QuickRepliesToggle />
        <MessageActionsToggle />
        <SpellcheckToggle />
      </PlainCard>
      <TitledCard
        title={formatMessage(messages.responseStylesTitle)}
        description={formatMessage(messages.responseStylesDescription)}
      >
        <ResponseStylesSection />
      </TitledCard>
      <PlainCard>
        <SecurityToggle />
      </PlainCard>
      <MemoryPanel />
    </div>
  )
}

/**
 * Can stand below its first use because it is read only when ChatSettings renders, after the
 * module has finished loading.
 */
const PlainCard = ({ children }: { children: ReactNode }) => (
  <Card className="gap-5 px-4">{children}</Card>
)

/**
 * On unless the stored value is exactly false, so a setting that was never stored counts as on.
 */
function QuickRepliesToggle() {
  const { formatMessage } = useIntl()
  return (
    <SettingSwitch
      title={formatMessage(quickRepliesToggleMessages.title)}
      description={formatMessage(quickRepliesToggleMessages.description)}
      isOn={useSetting('quickRepliesEnabled') !== false}
      onChange={(isOn) => hostBridge.setSetting('quickRepliesEnabled', isOn)}
    />
  )
}

/**
 * The opposite default of the quick replies: only a stored true turns it on, so an unset value
 * leaves the switch off.
 */
function MessageActionsToggle() {
  const { formatMessage } = useIntl()
  return (
    <SettingSwitch
      title={formatMessage(messageActionsToggleMessages.title)}
      description={formatMessage(messageActionsToggleMessages.description)}
      isOn={useSetting('messageActionsAlwaysVisible') === true}
      onChange={(isOn) => hostBridge.setSetting('messageActionsAlwaysVisible', isOn)}
    />
  )
}

/**
 * Takes its state from a getter and setter pair instead of useSetting, so there is no default to
 * choose here.
 */
function SpellcheckToggle() {
  const { formatMessage } = useIntl()
  // The two bridge functions are passed without their object, so they have to work without relying
  // on "this".
  const { isOn, change } = useHostSwitch(hostBridge.getSpellcheckState, hostBridge.setSpellcheck)
  return (
    <SettingSwitch
      title={formatMessage(spellcheckToggleMessages.title)}
      description={formatMessage(spellcheckToggleMessages.description)}
      isOn={isOn}
      onChange={change}
    />
  )
}
