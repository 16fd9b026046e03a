/*
 * Replaces a provider's form with an error view: a fixed title and explanation, the error text
 * itself and a button back. The error is shown as given, without translation, in a block that
 * keeps its line breaks, wraps long words and scrolls when tall. The alert role lets screen
 * readers announce it. Clearing the error is up to the parent through onBack.
 */
import { useIntl } from 'react-intl'
import { Button } from '../../ui/Button'
import { DialogDescription, DialogFooter, DialogHeader, DialogTitle } from '../../ui/Dialog'
import { providerConfigurationModalMessages as messages } from './messages'

/** Shown in place of the form after a configuration error. */
export function SetupError({ error, onBack }: { error: string; onBack: () => void }) {
  const { formatMessage } = useIntl()
  return (
    <>
      <DialogHeader>
        <DialogTitle className="pr-6">{formatMessage(messages.errorTitle)}</DialogTitle>
        <DialogDescription className="pt-2">
          {formatMessage(messages.errorCheckingConfig)}
        </DialogDescription>
      </DialogHeader>
      <pre
        role="alert"
        className="thin-scrollbar max-h-60 overflow-y-auto whitespace-pre-wrap rounded-md bg-background-secondary p-3 font-mono text-sm [overflow-wrap:anywhere]"
      >
        {error}
      </pre>
      <p className="text-sm text-text-quiet">{formatMessage(messages.checkConfigAgain)}</p>
      <DialogFooter>
        {/* The focused button is hidden now, so move the focus here. */}
        <Button autoFocus onClick={onBack}>
          {formatMessage(messages.goBack)}
        </Button>
      </DialogFooter>
    </>
  )
}
