/*
 * Lets the user pick a provider and then one of its models, or type a model name that the list
 * lacks. The choice belongs to the parent: it comes in as props and leaves through the two
 * callbacks, where undefined stands for the default. The configured providers load first, then the
 * model listing of the selected one. The model control switches between a select and a text field,
 * depending on `isTyping` and on whether the selected model is in the listing.
 */
import { useState } from 'react'
import { useIntl } from 'react-intl'
import { useConfiguredProviders } from '../../../providers/models/useConfiguredProviders'
import { useModelListing } from '../../../providers/models/useModelListing'
import { Button } from '../../../ui/Button'
import { Field } from '../../../ui/Field'
import { StyledSelect } from '../../../ui/StyledSelect'
import { TextField } from '../../../ui/TextField'
import { recipeModelSelectorMessages as messages } from './messages'

/** Prefix of the option that lets the user type a model name. */
const customOption = '__custom__:'

interface Props {
  selectedProvider?: string
  selectedModel?: string
  onProviderChange: (provider?: string) => void
  onModelChange: (model?: string) => void
}

/** Optional provider and model for a recipe, in place of the user's defaults. */
export function RecipeModelSelector(props: Props) {
  const { selectedProvider, selectedModel, onProviderChange, onModelChange } = props
  const { formatMessage } = useIntl()
  const { providers, error } = useConfiguredProviders()
  // Stays undefined when no provider is selected, and also when the recipe names one that isn't
  // configured here.
  const record = providers?.find(({ name }) => name === selectedProvider)
  const listing = useModelListing(record)
  // Without a matching record there is no listing to wait for, so loading ends as soon as the
  // providers are known.
  const isLoading = !providers || (record !== undefined && !listing)
  // Keeps the text field open where `isUnlisted` alone would close it: while the text is empty, or
  // when it happens to equal a listed name halfway through typing.
  const [isTyping, setIsTyping] = useState(false)

  const models = listing?.models?.map(({ name }) => ({ value: name, label: name }))
  const isListed = models?.some(({ value }) => value === selectedModel) ?? false
  // With the models `a` and `b` listed, a recipe that names `c` gets the text field, so its value
  // stays visible and editable. This waits for loading to end, since until then any model would
  // look unlisted.
  const isUnlisted = !isLoading && !!selectedProvider && !!selectedModel && !isListed

  const providerOptions = [
    { value: '', label: formatMessage(messages.useDefaultProvider) },
    ...(providers ?? []).map(({ name, metadata }) => ({
      value: name,
      label: metadata.display_name,
    })),
  ]

  // Drops the model too, because it was chosen for the previous provider. The default option has
  // the value '' and clearing the select gives undefined; both are reported as undefined.
  function chooseProvider(provider?: string) {
    setIsTyping(false)
    onProviderChange(provider || undefined)
    onModelChange(undefined)
  }
  // For a provider `local`, the last option has the value `__custom__:local`. It opens the text
  // field and must not be stored as a model name. A call without an argument, from clearing or
  // from the link back to the list, also clears the model. The way back needs that: an unlisted
  // model that stayed selected would keep the text field open.
  function chooseModel(model?: string) {
    const isCustom = model?.startsWith(customOption) ?? false
    setIsTyping(isCustom)
    onModelChange(isCustom ? undefined : model)
  }

  return (
    <div className="flex flex-col gap-4">
      {error !== undefined && (
        <p
          role="alert"
          className="rounded-md border border-border-danger bg-background-danger/10 p-3 text-sm"
        >
          {formatMessage(messages.fetchError)}
        </p>
      )}
      <Field label={formatMessage(messages.providerLabel)} hint={messages.providerHint}>
        {({ id }) => (
          <StyledSelect
            isClearable={!!selectedProvider}
            inputId={id}
            placeholder={formatMessage(messages.selectProvider)}
            options={providerOptions}
            value={
              providers && providerOptions.find(({ value }) => value === (selectedProvider ?? ''))
            }
            onChange={(option) => chooseProvider(option?.value)}
          />
        )}
      </Field>
      {isTyping || isUnlisted ? (
        <TextField
          autoFocus={isTyping}
          label={formatMessage(messages.modelLabel)}
          hint={messages.modelHint}
          placeholder={formatMessage(messages.enterCustomModel)}
          action={
            <Button variant="link" size="xs" onClick={() => chooseModel()}>
              {formatMessage(messages.backToModelList)}
            </Button>
          }
          value={selectedModel ?? ''}
          onChange={(text) => {
            // An unlisted model shows this field without `isTyping`. Setting it at the first edit
            // keeps the field in place when the user deletes the whole text.
            setIsTyping(true)
            onModelChange(text || undefined)
          }}
        />
      ) : (
        <Field label={formatMessage(messages.modelLabel)} hint={messages.modelHint}>
          {({ id }) => (
            <StyledSelect
              isClearable
              inputId={id}
              isDisabled={isLoading}
              placeholder={formatMessage(isLoading ? messages.loadingModels : messages.selectModel)}
              options={
                selectedProvider
                  ? [
                      ...(models ?? []),
                      {
                        value: customOption + selectedProvider,
                        label: formatMessage(messages.enterModelNotListed),
                      },
                    ]
                  : []
              }
              value={selectedModel ? { value: selectedModel, label: selectedModel } : null}
              onChange={(option) => chooseModel(option?.value)}
            />
          )}
        </Field>
      )}
    </div>
  )
}
