import { useEffect, useState } from 'react'
import { useAqoStatus } from '../../../core/aqo/useAqoStatus'
import { readDefaultModel } from '../../../core/providers/models'
import { useSetting } from '../../../core/settings/useSetting'
import { remember } from '../../../ui/remember'

const dismissedKey = 'qem.onboarding.dismissed'

/** Whether a default model is configured. Undefined while loading. */
function useHasModel(): boolean | undefined {
  const [hasModel, setHasModel] = useState<boolean>()
  useEffect(() => {
    readDefaultModel().then(
      ({ providerId }) => setHasModel(!!providerId?.trim()),
      () => setHasModel(false),
    )
  }, [])
  return hasModel
}

/** State of the setup checklist. */
export function useSetupChecklist() {
  const [isDismissed, setIsDismissed] = useState(() => localStorage.getItem(dismissedKey) === '1')
  const hasModel = useHasModel()
  const isWatching = useSetting('enableAqoWatch')
  const hoxSite = useSetting('externalQemd')
  const isSignedInToAqo = useAqoStatus()?.loggedIn === true
  const isSignedInToHox = !!hoxSite?.enabled && hoxSite.secret.trim() !== ''

  const isKnown = hasModel !== undefined && isWatching !== undefined
  const isComplete = hasModel === true && isWatching === true
  useEffect(() => {
    if (isComplete) remember(dismissedKey, '1')
  }, [isComplete])

  return {
    isShown: isKnown && !isComplete && !isDismissed,
    hasModel: hasModel === true,
    hasAccount: isSignedInToAqo || isSignedInToHox,
    isWatching: isWatching === true,
    dismiss() {
      remember(dismissedKey, '1')
      setIsDismissed(true)
    },
  }
}
