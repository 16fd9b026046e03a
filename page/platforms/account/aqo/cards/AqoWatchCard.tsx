/*
 * Switches the `enableAqoWatch` setting. The choice shows at once while the host saves it, then
 * the card returns to showing the stored setting.
 */
import { useState } from 'react'
import { useIntl } from 'react-intl'
import { getErrorMessage } from '../../../../core/errors'
import { useSetting } from '../../../../core/settings/useSetting'
import { showErrorToast } from '../../../../ui/toasts/showToast'
import { aqoAccountMessages as messages } from '../messages'
import { SwitchCard } from './SwitchCard'

/** Switch for the agent that watches over the user's affairs on the platform. */
export function AqoWatchCard() {
  const { formatMessage } = useIntl()
  const stored = useSetting('enableAqoWatch')
  // The choice being saved, or undefined when nothing is. It takes precedence over the stored
  // value and locks the switch, so two saves cannot overlap.
  const [wanted, setWanted] = useState<boolean>()
  const isOn = wanted ?? stored === true

  async function change(next: boolean) {
    setWanted(next)
    try {
      await hostBridge.setSetting('enableAqoWatch', next)
    } catch (error) {
      const msg = formatMessage(messages.watchSaveFailed, { error: getErrorMessage(error) })
      showErrorToast({ title: formatMessage(messages.watchTitle), msg })
    }
    // Reached after a failure too: dropping the choice puts the switch back to the stored value
    // and unlocks it.
    setWanted(undefined)
  }

  return (
    <SwitchCard
      title={formatMessage(messages.watchTitle)}
      description={formatMessage(messages.watchDesc)}
      checked={isOn}
      disabled={stored === undefined || wanted !== undefined}
      onChange={change}
    >
      <p>{formatMessage(isOn ? messages.watchOn : messages.watchOff)}</p>
    </SwitchCard>
  )
}
