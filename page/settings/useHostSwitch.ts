import { useEffect, useState } from 'react'
import { useStableCallback } from '../core/hooks/useStableCallback'

/** A switch whose state the host keeps. Shows "on" until the host has answered. */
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
