import type { AqoStatus } from '../../../bridge/records/aqo'
import { createFollowed } from '../followed'
import { useStore } from '../store'
import { followAqoSession } from './followAqoSession'

const aqoStatus = createFollowed<AqoStatus>((show) =>
  followAqoSession(
    () => hostBridge.aqoGetStatus(),
    (event) => (event.type === 'status' ? event.status : undefined),
    show,
  ),
)

/** The user's sign-in at the Aqo platform; null until it is known. */
export const useAqoStatus = (): AqoStatus | null => useStore(aqoStatus) ?? null

/** Id of the user who is signed in at the Aqo platform; empty when nobody is. */
export const getAqoUserId = (): string => aqoStatus.get()?.user?.id ?? ''
