import type { HostBridge } from '../hostBridge'
import type { WindowConfig } from '../windowConfig'
import type { HostEventSubscriptions } from './hostEventSubscriptions'
import type { MemberCalls } from './memberCalls'
import { getSetting, setSetting } from './pageSettings'

/** Members that the preload script answers itself, without asking the host. */
type Surroundings = Pick<HostBridge, 'platform' | 'arch' | 'getPathForFile'>

export function createHostBridge(
  calls: MemberCalls,
  events: HostEventSubscriptions,
  config: WindowConfig,
  surroundings: Surroundings,
): HostBridge {
  const {
    getWindowConfig,
    getAppVersion,
    getAppLocale,
    readSetting,
    writeSetting,
    voiceTranscribe,
    voiceSynthesize,
    voiceListVoices,
    ...direct
  } = calls
  return {
    ...direct,
    ...surroundings,
    getConfig() {
      if (Object.keys(config).length === 0) {
        console.warn(
          'No config provided by main process. This may indicate an initialization issue.',
        )
      }
      return config
    },
    getVersion: () => config.QEM_VERSION || getAppVersion() || '',

    getSetting: (key) => getSetting(calls, key),
    setSetting: (key, value) => setSetting(calls, key, value),
    onSettingsChanged: (callback) => events.subscribe('setting-changed', callback, callback),

    // Listeners get an empty event, as a page could bypass this bridge with the runtime's own one.
    on(name, listener) {
      events.subscribe(name, listener, (...values) => listener({}, ...values))
    },
    off: (name, listener) => events.unsubscribe(name, listener),
    emit: (name, ...values) => events.emit(name, ...values),
    onMouseBackButtonClicked: (callback) =>
      events.subscribe('mouse-back-button-clicked', callback, () => callback()),
    offMouseBackButtonClicked: (unsubscribe) => unsubscribe(),
    onScreenCaptureRequest: (callback) =>
      events.subscribe('screen-capture-request', callback, () => callback()),
    onUpdaterEvent(callback) {
      events.subscribe('updater-event', callback, callback)
    },
    onAqoSessionEvent(callback) {
      events.subscribe('aqo-session-event', callback, callback)
    },
    offAqoSessionEvent: (callback) => events.unsubscribe('aqo-session-event', callback),
    onAqoOpenNotifications(callback) {
      events.subscribe('aqo-open-notifications', callback, () => callback())
    },
    offAqoOpenNotifications: (callback) => events.unsubscribe('aqo-open-notifications', callback),

    kestroVoice: {
      transcribe: voiceTranscribe,
      synthesize: voiceSynthesize,
      listVoices: voiceListVoices,
    },
  }
}
