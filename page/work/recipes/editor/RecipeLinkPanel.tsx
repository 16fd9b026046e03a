/*
 * Turns the current draft into a link and offers it for copying. `useRecipeLink` supplies the link
 * together with its progress and failure, which decide the text shown at the bottom. `useCopy`
 * does the copying and gives back what was copied, from which the button derives its tick.
 */
import { Check, Copy } from 'lucide-react'
import { useIntl } from 'react-intl'
import type { RecipeDraft } from '../../../../protocol/records/recipes'
import { isTooLongForWindows } from '../../../core/recipes/recipeLinks'
import { Button } from '../../../ui/Button'
import { useCopy } from '../../../ui/useCopy'
import { importRecipeFormMessages } from '../import/messages'
import { createEditRecipeMessages as messages } from './messages'
import { useRecipeLink } from './useRecipeLink'

/** Shows a link to the recipe with all unsaved changes, for copying. */
export function RecipeLinkPanel({ recipe }: { recipe: RecipeDraft }) {
  const { formatMessage } = useIntl()
  const { link, isGenerating, hasFailed } = useRecipeLink(recipe)
  const { copied, copy } = useCopy()
  // Compares texts instead of keeping a flag, so the tick disappears once an edit leads to a
  // different link. The check for undefined stops a missing link from matching an empty `copied`.
  const isCopied = link !== undefined && copied === link
  // Does nothing without a link. The clickable text relies on this, since it isn't disabled as the
  // button is.
  const copyLink = () => link && copy(link)
  // A long link merely swaps the description for a notice and can still be copied.
  const isLong = link !== undefined && isTooLongForWindows(link)

  return (
    <section className="flex flex-col gap-2 rounded-lg border border-border-primary bg-background-secondary p-4 text-sm">
      <div className="flex items-center justify-between gap-4">
        <p className="text-text-quiet text-xs">
          {formatMessage(
            isLong ? importRecipeFormMessages.longDeeplink : messages.copyLinkDescription,
          )}
        </p>
        <Button variant="ghost" size="sm" disabled={!link} onClick={copyLink}>
          {isCopied ? <Check /> : <Copy />}
          {formatMessage(isCopied ? messages.copied : messages.copy)}
        </Button>
      </div>
      {/* Clicking the link copies it. Not in the tab order, since the button does the same. */}
      <button
        type="button"
        tabIndex={-1}
        onClick={copyLink}
        className="cursor-pointer truncate text-left font-mono text-xs"
      >
        {isGenerating
          ? formatMessage(messages.generatingDeeplink)
          : hasFailed
            ? 'Error generating deeplink'
            : (link ?? formatMessage(messages.clickToGenerateDeeplink))}
      </button>
    </section>
  )
}
