import type { MemberKind } from './channel'
import type { HostEventListener, HostEventName, HostEvents } from './hostEvents'
import type { MemberCall, MemberName, Members } from './members'
import type { AqoSessionEvent } from './records/aqo'
import type { UpdaterEvent } from './records/updates'
import type { AppSettings, SettingChange, SettingKey } from './settings'
import type { WindowConfig } from './windowConfig'

type Answer<Kind extends MemberKind, Value> = Kind extends 'request'
  ? Promise<Awaited<Value>>
  : Kind extends 'message'
    ? void
    : Value

/** The signature with which a page calls a member. */
export type Call<Name extends MemberName> = (
  ...args: Parameters<MemberCall<Name>>
) => Answer<Members[Name]['kind'], ReturnType<MemberCall<Name>>>

/** Members that pages can't call directly: `PageMembers` offers them in another form. */
type WrappedMember =
  | 'getWindowConfig'
  | 'getAppVersion'
  | 'getAppLocale'
  | 'readSetting'
  | 'writeSetting'
  | 'voiceTranscribe'
  | 'voiceSynthesize'
  | 'voiceListVoices'

type Unsubscribe = () => void

interface PageMembers {
  platform: string
  arch: string
  getConfig(): WindowConfig
  getVersion(): string
  getPathForFile(file: File): string

  getSetting<Key extends SettingKey>(key: Key): Promise<AppSettings[Key]>
  setSetting<Key extends SettingKey>(key: Key, value: AppSettings[Key]): Promise<void>
  onSettingsChanged(callback: (change: SettingChange) => void): Unsubscribe

  on<Name extends HostEventName>(name: Name, listener: HostEventListener<Name>): void
  off<Name extends HostEventName>(name: Name, listener: HostEventListener<Name>): void
  emit<Name extends HostEventName>(name: Name, ...values: HostEvents[Name]): void
  onMouseBackButtonClicked(callback: () => void): () => void
  offMouseBackButtonClicked(handle: () => void): void
  onScreenCaptureRequest(callback: () => void): Unsubscribe
  onUpdaterEvent(callback: (event: UpdaterEvent) => void): void
  onAqoSessionEvent(callback: (event: AqoSessionEvent) => void): void
  offAqoSessionEvent(callback: (event: AqoSessionEvent) => void): void
  onAqoOpenNotifications(callback: () => void): void
  offAqoOpenNotifications(callback: () => void): void

  kestroVoice: {
    transcribe: Call<'voiceTranscribe'>
    synthesize: Call<'voiceSynthesize'>
    listVoices: Call<'voiceListVoices'>
  }
}

/** The one object through which a page reaches the host. */
export type HostBridge = { [Name in Exclude<MemberName, WrappedMember>]: Call<Name> } & PageMembers
