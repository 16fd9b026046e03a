import { useEffect, useEffectEvent } from 'react'
import type { HostEventListener, HostEventName } from '../../../bridge/hostEvents'

/** Listens to an event of the host while the component is mounted. */
export function useHostEvent<Name extends HostEventName>(
  name: Name,
  listener: HostEventListener<Name>,
) {
  const onEvent = useEffectEvent(listener)
  useEffect(() => {
    const current: HostEventListener<Name> = (event, ...values) => onEvent(event, ...values)
    hostBridge.on(name, current)
    return () => hostBridge.off(name, current)
  }, [name])
}
