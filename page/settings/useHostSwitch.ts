import { useEffect, useState } from 'react'
import { useStableCallback } from '../core/hooks/useStableCallback'

/**
 * State of a switch that has its own calls to the host, because changing it takes effect there at
 * once, as with the tray icon. Other settings use `useSetting`. Shows "on" until the host has
 * answered.
 */
export function useHostSwitch(
  read: () => Promise<boolean>,
  write: (isOn: boolean) => Promise<boolean>,
) {
  const [isOn, setIsOn] = useState(true)
  const refresh = useStableCallback(() => void read().then(setIsOn, () => {}))
  useEffect(refresh, [refresh])
  // Another window may have changed the state.
  useEffect(() => hostBridge.onSettingsChanged(refresh), [refresh])

  /** Reads the state back after the change, as the system may not support it. */
  async function change(next: boolean) {
    if (await write(next)) setIsOn(await read())
  }
  return { isOn, change }
}
