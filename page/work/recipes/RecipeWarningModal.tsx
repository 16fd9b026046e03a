import { useIntl } from 'react-intl'
import { Button } from '../../ui/Button'
import {
  Dialog,
  DialogContent,
  DialogDescription,
  DialogFooter,
  DialogHeader,
  DialogTitle,
} from '../../ui/Dialog'
import { recipeWarningModalMessages as messages } from './messages'

interface Props {
  isOpen: boolean
  recipeDetails: { title: string; description: string; instructions?: string }
  hasSecurityWarnings?: boolean
  onConfirm: () => void
  onCancel: () => void
}

/** Only its buttons answer it: nobody accepts or refuses a recipe by a slip of the hand. */
export function RecipeWarningModal({
  isOpen,
  recipeDetails: { title, description, instructions },
  hasSecurityWarnings = false,
  onConfirm,
  onCancel,
}: Props) {
  const { formatMessage } = useIntl()
  const stayOpen = (event: Event) => event.preventDefault()
  return (
    <Dialog open={isOpen} onOpenChange={(open) => !open && onCancel()}>
      <DialogContent
        className="flex max-h-[85vh] flex-col"
        onPointerDownOutside={stayOpen}
        onEscapeKeyDown={stayOpen}
      >
        <DialogHeader className="pr-6">
          <DialogTitle>
            {formatMessage(
              hasSecurityWarnings ? messages.securityWarningTitle : messages.newRecipeWarningTitle,
            )}
          </DialogTitle>
          <DialogDescription>
            {!hasSecurityWarnings && formatMessage(messages.firstTimeDescription)}
            {formatMessage(messages.trustSource)}
          </DialogDescription>
        </DialogHeader>
        {hasSecurityWarnings && (
          <p className="rounded-md border border-border-warning p-3 text-sm">
            {formatMessage(messages.hiddenCharsWarning)}
          </p>
        )}
        <section className="min-h-0 space-y-2 overflow-y-auto rounded-md border border-border-primary p-3 text-sm">
          <h3 className="font-medium">{formatMessage(messages.recipePreview)}</h3>
          {title && (
            <p>
              <b>{formatMessage(messages.titleLabel)}</b> {title}
            </p>
          )}
          {description && (
            <p>
              <b>{formatMessage(messages.descriptionLabel)}</b> {description}
            </p>
          )}
          {instructions && (
            <>
              <h4 className="font-bold">{formatMessage(messages.instructionsLabel)}</h4>
              <p className="whitespace-pre-wrap break-words">{instructions}</p>
            </>
          )}
        </section>
        <DialogFooter>
          <Button variant="outline" onClick={onCancel}>
            {formatMessage(messages.cancel)}
          </Button>
          <Button onClick={onConfirm}>{formatMessage(messages.trustAndExecute)}</Button>
        </DialogFooter>
      </DialogContent>
    </Dialog>
  )
}
