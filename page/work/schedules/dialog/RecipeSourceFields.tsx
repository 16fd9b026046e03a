import { FileText } from 'lucide-react'
import { useIntl } from 'react-intl'
import type { Recipe } from '../../../../protocol/records/recipes'
import { Button } from '../../../ui/Button'
import { FieldLabel } from '../../../ui/FieldLabel'
import { Input } from '../../../ui/Input'
import { Tabs, TabsContent, TabsList, TabsTrigger } from '../../../ui/Tabs'
import { scheduleModalMessages as messages } from './messages'
import { SavedRecipePicker } from './SavedRecipePicker'
import type { SourceKind, useRecipeSource } from './useRecipeSource'

const kinds = [
  { kind: 'file', label: messages.yaml },
  { kind: 'deeplink', label: messages.deepLink },
  { kind: 'saved', label: messages.savedRecipes },
] as const

type Props = Omit<ReturnType<typeof useRecipeSource>, 'setError'>

export function RecipeSourceFields({ source, ...actions }: Props) {
  const { formatMessage } = useIntl()
  const { kind, file, deeplink, saved } = source
  return (
    <Tabs
      value={kind}
      onValueChange={(kind) => actions.setKind(kind as SourceKind)}
      className="flex flex-col gap-2"
    >
      <FieldLabel isRequired>{formatMessage(messages.sourceLabel)}</FieldLabel>
      <TabsList
        aria-label={formatMessage(messages.sourceLabel)}
        className="rounded-lg border border-border-primary p-0.5 *:grow *:justify-center"
      >
        {kinds.map(({ kind, label }) => (
          <TabsTrigger key={kind} value={kind}>
            {formatMessage(label)}
          </TabsTrigger>
        ))}
      </TabsList>
      <TabsContent value="file" className="flex flex-col items-start gap-2">
        <Button variant="outline" onClick={actions.chooseFile}>
          <FileText />
          {formatMessage(messages.browseYaml)}
        </Button>
        {file.text && (
          <p className="text-text-quiet text-xs [overflow-wrap:anywhere]">
            {formatMessage(messages.selected, { path: file.text })}
          </p>
        )}
      </TabsContent>
      <TabsContent value="deeplink" className="flex flex-col gap-2">
        <Input
          value={deeplink.text}
          placeholder={formatMessage(messages.deepLinkPlaceholder)}
          aria-label={formatMessage(messages.deepLink)}
          spellCheck={false}
          onChange={(event) => actions.readLink(event.target.value)}
        />
        {deeplink.recipe && <FoundRecipe recipe={deeplink.recipe} />}
      </TabsContent>
      <TabsContent value="saved" data-testid="saved-recipe-picker" className="flex flex-col gap-2">
        <SavedRecipePicker chosen={saved} onChoose={actions.chooseSaved} />
        {saved && <FoundRecipe recipe={saved.recipe} />}
      </TabsContent>
    </Tabs>
  )
}

function FoundRecipe({ recipe: { title, description } }: { recipe: Recipe }) {
  const { formatMessage } = useIntl()
  return (
    <div
      role="status"
      className="rounded-md border border-border-success bg-background-success/15 px-3 py-2 [overflow-wrap:anywhere]"
    >
      <p>✓ {formatMessage(messages.recipeParsed)}</p>
      <p className="text-text-quiet">{formatMessage(messages.recipeTitle, { title })}</p>
      <p className="text-text-quiet">
        {formatMessage(messages.recipeDescription, { description })}
      </p>
    </div>
  )
}
