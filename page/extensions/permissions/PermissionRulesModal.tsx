import { KeyRound } from 'lucide-react'
import { useIntl } from 'react-intl'
import {
  Dialog,
  DialogContent,
  DialogDescription,
  DialogHeader,
  DialogTitle,
} from '../../ui/Dialog'
import { ScrollingFields } from '../../ui/ScrollingFields'
import { ExtensionRules } from './ExtensionRules'
import { permissionRulesModalMessages as messages } from './messages'

interface Props {
  isOpen: boolean
  onClose: () => void
}

export function PermissionRulesModal({ isOpen, onClose }: Props) {
  const { formatMessage } = useIntl()
  return (
    <Dialog open={isOpen} onOpenChange={(open) => !open && onClose()}>
      <DialogContent className="flex max-h-[85vh] flex-col">
        <DialogHeader>
          <RulesBadge />
          <DialogTitle>{formatMessage(messages.title)}</DialogTitle>
          <DialogDescription>{formatMessage(messages.description)}</DialogDescription>
        </DialogHeader>
        <ScrollingFields>
          <ExtensionRules title={formatMessage(messages.extensionRules)} />
        </ScrollingFields>
      </DialogContent>
    </Dialog>
  )
}

export const RulesBadge = () => (
  <span className="mb-3 flex size-12 items-center justify-center rounded-full bg-background-secondary">
    <KeyRound className="size-6" />
  </span>
)
