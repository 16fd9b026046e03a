import { useSyncExternalStore } from 'react'
import type { AppSettings } from '../../../bridge/settings'
import { AppEvents, onAppEvent } from '../../core/chat/events'
import { createStore } from '../../core/store'

const initial: Pick<AppSettings, 'responseStyle'> = { responseStyle: 'concise' }
const store = createStore(initial)
let isFollowing = false

function followSetting() {
  const read = async () =>
    store.set({ responseStyle: await hostBridge.getSetting('responseStyle') })
  void read()
  onAppEvent(AppEvents.RESPONSE_STYLE_CHANGED, read)
  hostBridge.onSettingsChanged(({ key }) => {
    if (key === 'responseStyle') void read()
  })
}

/** A conversation holds hundreds of cards, so they share one reading of the setting. */
function subscribe(onChange: () => void) {
  if (!isFollowing) followSetting()
  isFollowing = true
  return store.subscribe(onChange)
}

/** How much the user wants to see of tool calls. */
export const useResponseStyle = () => useSyncExternalStore(subscribe, store.get).responseStyle
