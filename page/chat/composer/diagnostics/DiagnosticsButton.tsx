import { Bug } from 'lucide-react'
import { useState } from 'react'
import { useIntl } from 'react-intl'
import { Button } from '../../../ui/Button'
import { TooltipWrapper } from '../../../ui/TooltipWrapper'
import { useCloseOnLeave } from '../../../ui/useCloseOnLeave'
import { chatInputMessages } from '../messages'
import { DiagnosticsModal } from './DiagnosticsModal'

/** Opens the dialog that reports a problem in a session. */
export function DiagnosticsButton({ sessionId }: { sessionId: string }) {
  const { formatMessage } = useIntl()
  const [isOpen, setIsOpen] = useState(false)
  useCloseOnLeave(isOpen, () => setIsOpen(false))
  const label = formatMessage(chatInputMessages.diagnosticsBundle)
  return (
    <>
      <TooltipWrapper tooltipContent={label}>
        <Button
          variant="ghost"
          size="sm"
          shape="round"
          aria-label={label}
          onClick={() => setIsOpen(true)}
          className="text-text-secondary"
        >
          <Bug />
        </Button>
      </TooltipWrapper>
      <DiagnosticsModal isOpen={isOpen} onClose={() => setIsOpen(false)} sessionId={sessionId} />
    </>
  )
}
