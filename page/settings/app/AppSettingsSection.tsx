/*
 * Lays out the cards for the desktop application and supplies the simple switches in them.
 * Switches backed by a stored setting share one component and a table of texts, so a setting's key
 * is enough to place one. The sleep switch instead works through a pair of host functions. The
 * remaining controls are separate components that are placed here without being given any data.
 */
import { type MessageDescriptor, useIntl } from 'react-intl'
import { defaultSettings, type SettingKey } from '../../../bridge/settings'
import { useSetting } from '../../core/settings/useSetting'
import { TitledCard } from '../../ui/TitledCard'
import { SettingSwitch } from '../SettingSwitch'
import { useHostSwitch } from '../useHostSwitch'
import { CliCommandCard } from './CliCommandCard'
import { HelpCard } from './HelpCard'
import { IconSwitches } from './IconSwitches'
import { LanguageMenu } from './LanguageMenu'
import {
  appearanceMessages,
  cliCommandCardMessages,
  languageMessages,
  startupMessages,
  themeMessages,
} from './messages'
import { NotificationsRow } from './NotificationsRow'
import { TelemetrySettings } from './TelemetrySettings'
import { ThemeSelector } from './ThemeSelector'

/**
 * Settings of the desktop application itself: icons, notifications, start-up, theme and language.
 */
export function AppSettingsSection() {
  const { formatMessage } = useIntl()
  // The first card mixes stored switches with rows that bring their own logic, while the window
  // and background card consists of stored switches alone. The order of the elements is the order
  // on the page.
  return (
    <section id="app" className="flex flex-col gap-4">
      <TitledCard
        title={formatMessage(appearanceMessages.appearanceTitle)}
        description={formatMessage(appearanceMessages.appearanceDescription)}
      >
        <div className="flex flex-col gap-4">
          <NotificationsRow />
          <StoredSwitch setting="enableNotifications" />
          <StoredSwitch setting="notificationSounds" />
          <IconSwitches />
          <PreventSleepSwitch />
        </div>
      </TitledCard>
      <TitledCard
        title={formatMessage(startupMessages.windowBackgroundTitle)}
        description={formatMessage(startupMessages.windowBackgroundDescription)}
      >
        <div className="flex flex-col gap-4">
          <StoredSwitch setting="closeToTray" />
          <StoredSwitch setting="launchOnStartup" />
          <StoredSwitch setting="autoRestartOnCrash" />
        </div>
      </TitledCard>
      <TitledCard
        title={formatMessage(themeMessages.themeTitle)}
        description={formatMessage(themeMessages.themeDescription)}
      >
        <ThemeSelector hideTitle horizontal />
      </TitledCard>
      <TitledCard
        title={formatMessage(languageMessages.languageTitle)}
        description={formatMessage(languageMessages.languageDescription)}
      >
        <LanguageMenu />
      </TitledCard>
      <TelemetrySettings />
      <TitledCard
        title={formatMessage(cliCommandCardMessages.title)}
        description={formatMessage(cliCommandCardMessages.description)}
      >
        <CliCommandCard />
      </TitledCard>
      <HelpCard />
    </section>
  )
}

/** Settings that are plain switches, with their titles and descriptions. */
const storedSwitches = {
  enableNotifications: [
    appearanceMessages.notificationsTaskTitle,
    appearanceMessages.notificationsTaskDescription,
  ],
  notificationSounds: [
    appearanceMessages.notificationsSoundTitle,
    appearanceMessages.notificationsSoundDescription,
  ],
  closeToTray: [startupMessages.closeToTrayTitle, startupMessages.closeToTrayDescription],
  launchOnStartup: [
    startupMessages.launchOnStartupTitle,
    startupMessages.launchOnStartupDescription,
  ],
  autoRestartOnCrash: [startupMessages.autoRestartTitle, startupMessages.autoRestartDescription],
} satisfies Partial<Record<SettingKey, [title: MessageDescriptor, description: MessageDescriptor]>>

/**
 * One key selects the texts, the value read and the value written. For "closeToTray" it shows that
 * entry's title, reads the setting of that name and passes the same name to setSetting on a
 * change. A new switch needs an entry in storedSwitches first: "satisfies" keeps the table's exact
 * keys, so other setting names are rejected by the type.
 */
function StoredSwitch({ setting }: { setting: keyof typeof storedSwitches }) {
  const { formatMessage } = useIntl()
  // The title comes first in each pair. The table is declared below AppSettingsSection, which
  // works because it is read only while rendering, after the module has been evaluated.
  const [title, description] = storedSwitches[setting]
  return (
    <SettingSwitch
      title={formatMessage(title)}
      description={formatMessage(description)}
      isOn={useSetting(setting) ?? defaultSettings[setting]}
      onChange={(isOn) => hostBridge.setSetting(setting, isOn)}
    />
  )
}

/**
 * Kept apart from the stored switches because its state comes from getWakelockState and is changed
 * with setWakelock, not through a setting key.
 */
function PreventSleepSwitch() {
  const { formatMessage } = useIntl()
  // Both host functions are handed over uncalled. The hook returns the current value and a change
  // function, which fit the switch's isOn and onChange directly.
  const { isOn, change } = useHostSwitch(hostBridge.getWakelockState, hostBridge.setWakelock)
  return (
    <SettingSwitch
      title={formatMessage(appearanceMessages.preventSleepTitle)}
      description={formatMessage(appearanceMessages.preventSleepDescription)}
      isOn={isOn}
      onChange={change}
    />
  )
}
