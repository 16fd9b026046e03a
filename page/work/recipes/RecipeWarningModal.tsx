/*
 * Shows what a recipe contains and would run, and reports the user's decision through two
 * callbacks. The texts come straight from the recipe, the extensions and shell commands from
 * listRecipeCommands. The prompt and the commands go through Verbatim, which makes hidden
 * characters visible. The component keeps no state: the parent sets isOpen and has to react to the
 * callbacks to close the dialog.
 */
import { useIntl } from 'react-intl'
import type { Recipe } from '../../../protocol/records/recipes'
import { showHiddenCharacters } from '../../core/showHiddenCharacters'
import { navigationMessages } from '../../shell/sidebar/messages'
import { Button } from '../../ui/Button'
import {
  Dialog,
  DialogContent,
  DialogDescription,
  DialogFooter,
  DialogHeader,
  DialogTitle,
} from '../../ui/Dialog'
import { recipeWarningModalMessages as messages, sharedRecipeMessages } from './messages'
import { listRecipeCommands } from './recipeCommands'

interface Props {
  isOpen: boolean
  recipeDetails: Recipe
  /**
   * Switches the title, adds the warning box and drops the sentence about a first run. Counts as
   * false when missing.
   */
  hasSecurityWarnings?: boolean
  /**
   * Called by the accepting button alone.
   */
  onConfirm: () => void
  /**
   * Called by the Cancel button, and also when the dialog itself asks to be closed through
   * onOpenChange.
   */
  onCancel: () => void
}

/** As it will be used, down to characters that nobody sees. */
const Verbatim = ({ children }: { children: string }) => (
  <pre className="whitespace-pre-wrap wrap-anywhere rounded-md bg-background-secondary px-2.5 py-1.5 font-mono text-xs leading-5">
    {showHiddenCharacters(children)}
  </pre>
)

/** Only its buttons answer it: nobody accepts or refuses a recipe by a slip of the hand. */
export function RecipeWarningModal({
  isOpen,
  recipeDetails,
  hasSecurityWarnings = false,
  onConfirm,
  onCancel,
}: Props) {
  const { formatMessage } = useIntl()
  // Each of these is left out together with its label when it is missing or empty.
  const { title, description, instructions, prompt } = recipeDetails
  // Derived from the recipe on each render, so the lists belong to the recipe on display. An
  // extension without `runs` is listed by its name only.
  const { extensions, shell } = listRecipeCommands(recipeDetails)
  // Stops the dialog's default reaction to Escape and to a press outside. That reaction would
  // close it, which arrives at onCancel and would count as a refusal.
  const stayOpen = (event: Event) => event.preventDefault()
  // Only the middle section scrolls: the content is a column of at most 85vh and the section may
  // shrink, so the title and the buttons stay in view for a long recipe. The lists use the index
  // as key because names and commands can repeat; two equal shell commands are both shown.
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
            {!hasSecurityWarnings && formatMessage(messages.firstTimeDescription)}{' '}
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
          {prompt && (
            <>
              <h4 className="font-bold">{formatMessage(sharedRecipeMessages.initialPrompt)}:</h4>
              <Verbatim>{prompt}</Verbatim>
            </>
          )}
          {extensions.length > 0 && (
            <h4 className="font-bold">{formatMessage(navigationMessages.itemExtensions)}:</h4>
          )}
          {extensions.map(({ name, runs }, index) => (
            <div key={index}>
              <p className="break-words">{showHiddenCharacters(name)}</p>
              {runs && <Verbatim>{runs}</Verbatim>}
            </div>
          ))}
          {shell.length > 0 && <h4 className="font-bold">Shell:</h4>}
          {shell.map((command, index) => (
            <Verbatim key={index}>{command}</Verbatim>
          ))}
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
