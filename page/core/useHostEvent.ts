import { useEffect, useEffectEvent } from 'react'
import type { HostEventListener, HostEventName } from '../../bridge/events'

/** Listens to the host for as long as the component lives. */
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
