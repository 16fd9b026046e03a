import { useState } from 'react'
import { useIntl } from 'react-intl'
import { SettingSwitch } from '../SettingSwitch'
import { useHostState } from '../useHostState'
import { appearanceMessages as messages } from './messages'

/** macOS needs a moment until the dock has followed. */
const dockPauseMs = 1000

/** The icons by which the application is found. On macOS one of the two always stays. */
export function IconSwitches() {
  const { formatMessage } = useIntl()
  const menuBar = useHostState(hostBridge.getMenuBarIconState, hostBridge.setMenuBarIcon)
  const dock = useHostState(hostBridge.getDockIconState, hostBridge.setDockIcon)
  const [isDockLocked, setIsDockLocked] = useState(false)
  const hasDock = hostBridge.platform === 'darwin'

  async function changeMenuBar(isOn: boolean) {
    if (!isOn && hasDock && !dock.isOn) await dock.change(true)
    await menuBar.change(isOn)
  }

  async function changeDock(isOn: boolean) {
    setIsDockLocked(true)
    setTimeout(() => setIsDockLocked(false), dockPauseMs)
    if (!isOn && !menuBar.isOn) await menuBar.change(true)
    await dock.change(isOn)
  }

  return (
    <>
      <SettingSwitch
        title={formatMessage(messages.menuBarIconTitle)}
        description={formatMessage(messages.menuBarIconDescription)}
        isOn={menuBar.isOn}
        onChange={changeMenuBar}
      />
      {hasDock && (
        <SettingSwitch
          title={formatMessage(messages.dockIconTitle)}
          description={formatMessage(messages.dockIconDescription)}
          isOn={dock.isOn}
          onChange={changeDock}
          disabled={isDockLocked}
        />
      )}
    </>
  )
}
