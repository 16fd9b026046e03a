import { useCallback, useEffect, useState } from 'react'
import type { ProviderDeviceCodeNotification_unstable } from '../../../protocol/fromBackend'
import { AppEvents, onAppEvent } from '../../core/appEvents'

/** The latest code that the backend has sent for a sign-in with this provider. */
export function useProviderDeviceCode(providerId: string) {
  const [held, setHeld] = useState<ProviderDeviceCodeNotification_unstable>()
  useEffect(
    () =>
      onAppEvent(AppEvents.DEVICE_CODE, (code) => {
        if (code.providerId === providerId) setHeld(code)
      }),
    [providerId],
  )
  return {
    deviceCode: held?.providerId === providerId ? held : undefined,
    clearDeviceCode: useCallback(() => setHeld(undefined), []),
  }
}
