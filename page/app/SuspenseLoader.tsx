import { useIntl } from 'react-intl'
import { suspenseLoaderMessages } from './messages'

export function SuspenseLoader() {
  const { formatMessage } = useIntl()
  return (
    <div className="flex h-dvh items-end gap-2 p-4 text-sm text-text-quiet">
      <span aria-hidden="true">✻</span>
      {formatMessage(suspenseLoaderMessages.loading)}
    </div>
  )
}
