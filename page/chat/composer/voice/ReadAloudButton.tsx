import { LoaderCircle, Volume2 } from 'lucide-react'
import { Button } from '../../../ui/Button'
import { TooltipWrapper } from '../../../ui/TooltipWrapper'

interface Props {
  label: string
  enabled: boolean
  isReading: boolean
  onClick: () => void
}

export function ReadAloudButton({ label, enabled, isReading, onClick }: Props) {
  return (
    <TooltipWrapper tooltipContent={label}>
      <Button
        shape="round"
        size="sm"
        variant="ghost"
        aria-label={label}
        aria-disabled={!enabled && !isReading}
        data-testid="chat-read-aloud-button"
        className="aria-disabled:cursor-not-allowed aria-disabled:opacity-50"
        onClick={onClick}
      >
        {isReading ? <LoaderCircle className="animate-spin" /> : <Volume2 />}
      </Button>
    </TooltipWrapper>
  )
}
