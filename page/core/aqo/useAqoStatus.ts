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

/** The signed-in user's id at the Aqo platform; empty for nobody. */
export const getAqoUserId = (): string => aqoStatus.get()?.user?.id ?? ''
