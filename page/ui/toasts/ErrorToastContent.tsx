import { useIntl } from 'react-intl'
import { Button } from '../Button'
import { CopyIcon } from '../icons'
import { Tooltip, TooltipContent, TooltipProvider, TooltipTrigger } from '../Tooltip'
import { useCopy } from '../useCopy'
import { zIndexLayers } from '../zIndexLayers'
import { AskAgentButton, useAgentHelp } from './askAgent'
import { toastsMessages as messages } from './messages'
import { ToastText } from './ToastText'

export interface ErrorToast {
  title?: string
  msg?: string
  /** Full error text for the copy button. A toast that has one stays until the user closes it. */
  traceback?: string
  /** Prompt that asks the agent to explain the error. */
  recoverHints?: string
  action?: { label: string; onClick: () => void }
}

export function ErrorToastContent({ title, msg, traceback, recoverHints, action }: ErrorToast) {
  const { formatMessage } = useIntl()
  const help = useAgentHelp()
  const { copy } = useCopy()
  const copyLabel = formatMessage(messages.copyError)

  return (
    <div className="flex w-full items-center gap-2 pr-4">
      <ToastText title={title} msg={msg} />
      {action && (
        <Button variant="secondary" size="sm" onClick={action.onClick}>
          {action.label}
        </Button>
      )}
      {help && recoverHints && (
        <AskAgentButton
          prompt={recoverHints}
          help={help}
          size="sm"
          label={formatMessage(messages.askQem)}
          askingLabel={formatMessage(messages.askQemPending)}
        />
      )}
      {traceback &&
        (help && recoverHints ? (
          <TooltipProvider>
            <Tooltip>
              <TooltipTrigger asChild>
                <Button
                  variant="secondary"
                  size="sm"
                  shape="round"
                  aria-label={copyLabel}
                  onClick={() => copy(traceback)}
                >
                  <CopyIcon />
                </Button>
              </TooltipTrigger>
              <TooltipContent side="bottom" style={{ zIndex: zIndexLayers.OVERLAY }}>
                {copyLabel}
              </TooltipContent>
            </Tooltip>
          </TooltipProvider>
        ) : (
          <Button variant="secondary" size="sm" onClick={() => copy(traceback)}>
            {copyLabel}
          </Button>
        ))}
    </div>
  )
}
