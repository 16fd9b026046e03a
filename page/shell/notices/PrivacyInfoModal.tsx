import { useIntl } from 'react-intl'
import {
  Dialog,
  DialogContent,
  DialogDescription,
  DialogHeader,
  DialogTitle,
} from '../../ui/Dialog'
import { privacyInfoModalMessages as messages } from './messages'

const collected = [
  messages.collectOs,
  messages.collectVersion,
  messages.collectProvider,
  messages.collectExtensions,
  messages.collectSession,
  messages.collectErrors,
]

/** Lists what the anonymous usage data contains and what it doesn't. */
export function PrivacyInfoModal({ isOpen, onClose }: { isOpen: boolean; onClose: () => void }) {
  const { formatMessage } = useIntl()
  return (
    <Dialog open={isOpen} onOpenChange={(open) => !open && onClose()}>
      <DialogContent className="sm:max-w-[440px]">
        <DialogHeader>
          <DialogTitle className="text-center">{formatMessage(messages.title)}</DialogTitle>
        </DialogHeader>
        <DialogDescription>{formatMessage(messages.description)}</DialogDescription>
        <div className="text-sm">
          <p className="font-medium">{formatMessage(messages.whatWeCollect)}</p>
          <ul className="mt-2 list-disc space-y-1 pl-5 text-text-quiet">
            {collected.map((message) => (
              <li key={message.id}>{formatMessage(message)}</li>
            ))}
          </ul>
        </div>
        <p className="text-sm text-text-quiet">{formatMessage(messages.neverCollect)}</p>
      </DialogContent>
    </Dialog>
  )
}
