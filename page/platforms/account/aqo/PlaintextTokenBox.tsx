import { LoaderCircle } from 'lucide-react'
import { useState } from 'react'
import { useIntl } from 'react-intl'
import { useConfig } from '../../../core/config/ConfigProvider'
import { BusyButton } from '../../../ui/BusyButton'
import { Card } from '../../../ui/Card'
import { ErrorText } from '../../../ui/ErrorText'
import { showErrorToast, showSuccessToast } from '../../../ui/toasts/showToast'
import { removePlaintextToken } from '../../adapters/updateAdapters'
import { selfCheckMessages } from '../../selfCheck/messages'
import { aqoAccountMessages as messages } from './messages'
import { useAttempt } from './signIn/useAttempt'

interface Props {
  /** Server on which the token is valid. */
  server: string
  isCliAvailable: boolean
}

/** Offers to move a token that an older version left in plain text in the configuration. */
export function PlaintextTokenBox({ server, isCliAvailable }: Props) {
  const { formatMessage } = useIntl()
  const config = useConfig()
  const [error, setError] = useState<string>()
  const { isRunning, run } = useAttempt(setError)

  async function move() {
    await hostBridge.aqoAdoptLegacyToken()
    // The user is signed in now and this box is gone, so toasts report the rest.
    if (await removePlaintextToken(server, config).catch(() => false)) {
      showSuccessToast({ title: formatMessage(messages.migrateDone) })
    } else {
      const msg = formatMessage(selfCheckMessages.failed, { code: 'aqo-mcp' })
      showErrorToast({ title: formatMessage(messages.migrateTitle), msg })
    }
  }

  return (
    <Card className="items-start gap-2 border-border-warning px-4 text-sm">
      <h3 className="font-medium text-base">{formatMessage(messages.migrateTitle)}</h3>
      <p>{formatMessage(messages.migrateBody)}</p>
      <BusyButton
        variant="outline"
        size="sm"
        isBusy={isRunning}
        disabled={!isCliAvailable}
        onClick={() => run(move)}
      >
        {isRunning && <LoaderCircle className="animate-spin" />}
        {formatMessage(isRunning ? messages.migrating : messages.migrateButton)}
      </BusyButton>
      {error && <ErrorText>{error}</ErrorText>}
    </Card>
  )
}
