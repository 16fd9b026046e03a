import { useState } from 'react'
import { useIntl } from 'react-intl'
import { SettingSwitch } from '../SettingSwitch'
import { useHostSwitch } from '../useHostSwitch'
import { appearanceMessages as messages } from './messages'

/** macOS needs a moment to show or hide the dock icon; the switch is locked meanwhile. */
const dockPauseMs = 1000

/**
 * Switches for the menu bar icon and, on macOS, the dock icon. One of the two must stay on there,
 * or the application couldn't be found.
 */
export function IconSwitches() {
  const { formatMessage } = useIntl()
  const menuBar = useHostSwitch(hostBridge.getMenuBarIconState, hostBridge.setMenuBarIcon)
  const dock = useHostSwitch(hostBridge.getDockIconState, hostBridge.setDockIcon)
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
