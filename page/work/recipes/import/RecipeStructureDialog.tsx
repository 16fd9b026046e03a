import { useIntl } from 'react-intl'
import {
  Dialog,
  DialogContent,
  DialogDescription,
  DialogHeader,
  DialogTitle,
} from '../../../ui/Dialog'
import { importRecipeFormMessages as messages } from './messages'
import { getRecipeJsonSchema } from './recipeJsonSchema'

/** Shows the JSON schema of recipe files. Open while mounted. */
export function RecipeStructureDialog({ onClose }: { onClose: () => void }) {
  const { formatMessage } = useIntl()
  return (
    <Dialog open onOpenChange={onClose}>
      <DialogContent className="flex max-h-[90dvh] flex-col sm:max-w-3xl">
        <DialogHeader className="pr-6">
          <DialogTitle>{formatMessage(messages.expectedRecipeStructure)}</DialogTitle>
          <DialogDescription>{formatMessage(messages.schemaDescription)}</DialogDescription>
        </DialogHeader>
        <section
          // biome-ignore lint/a11y/noNoninteractiveTabindex: the keyboard can only scroll what has the focus
          tabIndex={0}
          aria-label={formatMessage(messages.expectedRecipeStructure)}
          className="thin-scrollbar min-h-0 overflow-auto rounded-md border border-border-primary bg-background-secondary p-3"
        >
          <pre className="text-xs">{JSON.stringify(getRecipeJsonSchema(), null, 2)}</pre>
        </section>
      </DialogContent>
    </Dialog>
  )
}
