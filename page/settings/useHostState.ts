import { useEffect, useState } from 'react'
import { useStableCallback } from '../core/useStableCallback'

/** A switch whose state only the host knows. Until it has answered the switch counts as on. */
export function useHostState(
  read: () => Promise<boolean>,
  write: (isOn: boolean) => Promise<boolean>,
) {
  const [isOn, setIsOn] = useState(true)
  const refresh = useStableCallback(() => void read().then(setIsOn, () => {}))
  useEffect(refresh, [refresh])
  // Another window may change it too.
  useEffect(() => hostBridge.onSettingsChanged(refresh), [refresh])

  /** The system may lack what is asked for, so that the state afterwards is the host's word. */
  async function change(next: boolean) {
    if (await write(next)) setIsOn(await read())
  }
  return { isOn, change }
}
