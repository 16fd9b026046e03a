import { CircleCheck } from 'lucide-react'
import { useIntl } from 'react-intl'
import { useNavigation } from '../../shell/navigation/viewNavigator'
import { Button } from '../../ui/Button'
import { DialogFooter } from '../../ui/Dialog'
import { adapterPackages } from '../adapters/adapterPackages'
import { aqoMarketMessages as messages } from './messages'

interface Props {
  /** Number of skills that the agent can use now. */
  count: number
  onClose: () => void
}

export function InstalledStep({ count, onClose }: Props) {
  const { formatMessage } = useIntl()
  const setView = useNavigation()
  const name = adapterPackages['aqo-mcp'].extensionName
  return (
    <>
      <div role="status" className="flex flex-col items-center gap-3 py-8 text-center text-sm">
        <CircleCheck aria-hidden className="size-10 text-text-success" />
        <p className="font-medium text-base">{formatMessage(messages.installedTitle)}</p>
        <p className="text-text-quiet">{formatMessage(messages.installedBody, { name, count })}</p>
      </div>
      <DialogFooter>
        <Button
          variant="outline"
          onClick={() => {
            onClose()
            setView('extensions')
          }}
        >
          {formatMessage(messages.openExtensions)}
        </Button>
        <Button autoFocus onClick={onClose}>
          {formatMessage(messages.done)}
        </Button>
      </DialogFooter>
    </>
  )
}
