import { ExternalLink, TriangleAlert } from 'lucide-react'
import { useIntl } from 'react-intl'
import type { SystemNotification } from '../../../core/chat/chatMessage'
import { Button } from '../../../ui/Button'
import { creditsExhaustedNotificationMessages as messages } from './messages'
import { getTopUpUrl } from './notices'

export function CreditsExhaustedNotice({ item }: { item: SystemNotification }) {
  const { formatMessage } = useIntl()
  const url = getTopUpUrl(item.data)
  return (
    <section className="flex gap-3 rounded-xl border border-yellow-500/40 bg-yellow-500/10 px-4 py-3 text-sm">
      <TriangleAlert className="mt-0.5 size-4 shrink-0 text-yellow-600 dark:text-yellow-400" />
      <div className="min-w-0">
        <p className="font-medium">{formatMessage(messages.insufficientCredits)}</p>
        <p className="mt-1 break-words text-muted">{item.msg}</p>
        {url && (
          <Button
            variant="outline"
            size="sm"
            className="mt-3"
            onClick={() => hostBridge.openExternal(url)}
          >
            {formatMessage(messages.addCredits)}
            <ExternalLink />
          </Button>
        )}
      </div>
    </section>
  )
}
