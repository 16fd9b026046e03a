/*
 * Lays out the recipe form: the main text fields, the advanced options below them, and two dialogs
 * for writing longer texts. The recipe itself stays in `form`: inputs show `values`, and edits go
 * back through `change` as an object with just the changed fields. Local state says merely which
 * dialog is open. Leaving the instructions, the prompt or an activity field starts a second path,
 * in which `syncTemplateParameters` works out the parameter list from the newest form values. That
 * step goes through `afterPress`, because new parameter cards can move the button that the user is
 * pressing.
 */
import { useState } from 'react'
import { useIntl } from 'react-intl'
import type { RecipeParameter } from '../../../../protocol/records/recipes'
import { Button } from '../../../ui/Button'
import { TextAreaField, TextField } from '../../../ui/TextField'
import { SubRecipeEditor } from '../subRecipes/SubRecipeEditor'
import { AdvancedOptions } from './AdvancedOptions'
import { afterPress } from './afterPress'
import { Heading } from './fields/Heading'
import { InstructionsEditor } from './fields/InstructionsEditor'
import { JsonSchemaEditor } from './fields/JsonSchemaEditor'
import { RecipeActivityEditor } from './fields/RecipeActivityEditor'
import { recipeFormFieldsMessages as messages } from './messages'
import { RecipeExtensionSelector } from './RecipeExtensionSelector'
import { RecipeModelSelector } from './RecipeModelSelector'
import { RecipeParameters } from './RecipeParameters'
import type { RecipeForm } from './recipeForm'
import { syncTemplateParameters } from './templateParameters'

interface Props {
  form: RecipeForm
  /**
   * Makes the entry for a parameter that the recipe doesn't have yet. Both the detection in texts
   * and the manual list in `RecipeParameters` receive this same function, so entries from either
   * source start out alike.
   */
  createParameter: (key: string) => RecipeParameter
}

export function RecipeFormFields({ form, createParameter }: Props) {
  const { formatMessage } = useIntl()
  // `values` is the state at this render. `change` takes either the changed fields or a function
  // that gets the newest values and returns the changed fields. Use the function form where the
  // new value depends on the old one, above all in delayed actions.
  const { values, change } = form
  // One state for both dialogs, so they can't be open together. Undefined means that both are
  // closed.
  const [openEditor, setOpenEditor] = useState<'instructions' | 'schema'>()
  const closeEditor = () => setOpenEditor(undefined)
  const openEditorLabel = formatMessage(messages.openEditor)

  /** Runs on blur, since a parameter's name is incomplete while the user types. */
  const detectParameters = () =>
    afterPress(() =>
      change((newest) => ({
        parameters: syncTemplateParameters(newest, newest.parameters, createParameter),
      })),
    )

  // The texts that can mention parameters get `detectParameters` as their blur handler:
  // instructions, prompt and activities. Give it to a new field too if its text may contain
  // placeholders. Missing extensions are passed on as an empty list without storing that list in
  // the form, and a schema of nothing but whitespace gets no preview box.
  return (
    <div data-testid="recipe-form" className="flex flex-col gap-5">
      <TextField
        required
        data-testid="title-input"
        label={formatMessage(messages.titleLabel)}
        placeholder={formatMessage(messages.titlePlaceholder)}
        spellCheck
        value={values.title}
        onChange={(title) => change({ title })}
      />
      <TextField
        required
        data-testid="description-input"
        label={formatMessage(messages.descriptionLabel)}
        placeholder={formatMessage(messages.descriptionPlaceholder)}
        spellCheck
        value={values.description}
        onChange={(description) => change({ description })}
      />
      <TextAreaField
        required
        data-testid="instructions-input"
        label={formatMessage(messages.instructionsLabel)}
        action={
          <Button variant="outline" size="xs" onClick={() => setOpenEditor('instructions')}>
            {openEditorLabel}
          </Button>
        }
        placeholder={formatMessage(messages.instructionsPlaceholder)}
        hint={messages.templateVarHint}
        rows={8}
        className="font-mono"
        value={values.instructions}
        onChange={(instructions) => change({ instructions })}
        onBlur={detectParameters}
      />
      <TextAreaField
        data-testid="prompt-input"
        label={
          <>
            {formatMessage(messages.initialPrompt)}{' '}
            <span className="block text-text-quiet text-xs">
              {formatMessage(messages.promptOptionalHint)}
            </span>
          </>
        }
        placeholder={formatMessage(messages.promptPlaceholder)}
        value={values.prompt}
        onChange={(prompt) => change({ prompt })}
        onBlur={detectParameters}
      />

      <AdvancedOptions values={values}>
        <RecipeActivityEditor
          activities={values.activities}
          setActivities={(activities) => change({ activities })}
          onBlur={detectParameters}
        />
        <RecipeParameters form={form} createParameter={createParameter} />
        <RecipeModelSelector
          selectedProvider={values.provider}
          selectedModel={values.model}
          onProviderChange={(provider) => change({ provider })}
          onModelChange={(model) => change({ model })}
        />
        <RecipeExtensionSelector
          selectedExtensions={values.extensions ?? []}
          onExtensionsChange={(extensions) => change({ extensions })}
        />
        <section className="flex flex-col gap-2">
          <div className="flex items-start justify-between gap-4">
            <Heading
              label={messages.responseJsonSchema}
              description={messages.responseJsonSchemaDescription}
            />
            <Button variant="outline" size="xs" onClick={() => setOpenEditor('schema')}>
              {openEditorLabel}
            </Button>
          </div>
          {values.jsonSchema.trim() && (
            <pre className="thin-scrollbar max-h-40 overflow-y-auto whitespace-pre-wrap rounded-md border border-border-primary bg-background-secondary p-3 text-xs [overflow-wrap:anywhere]">
              {values.jsonSchema}
            </pre>
          )}
        </section>
        <SubRecipeEditor
          subRecipes={values.subRecipes}
          onChange={(subRecipes) => change({ subRecipes })}
        />
      </AdvancedOptions>

      <InstructionsEditor
        isOpen={openEditor === 'instructions'}
        onClose={closeEditor}
        value={values.instructions}
        onChange={(instructions) => {
          // The text must be handed over before the detection starts, which reads the newest
          // values. In the reverse order, a new `{{city}}` in the text could be missed until
          // another field loses the focus.
          change({ instructions })
          // Called here because the blur handler sits on the form's own text area and the dialog
          // isn't given one.
          detectParameters()
        }}
      />
      <JsonSchemaEditor
        isOpen={openEditor === 'schema'}
        onClose={closeEditor}
        value={values.jsonSchema}
        onChange={(jsonSchema) => change({ jsonSchema })}
      />
    </div>
  )
}
