import { useState } from 'react'
import { useIntl } from 'react-intl'
import type { SetView } from '../../shell/navigation/viewNavigator'
import { ErrorText } from '../../ui/ErrorText'
import { StyledSelect } from '../../ui/StyledSelect'
import { FieldError } from './FieldError'
import { ModelField } from './ModelField'
import { ModelForm, type ModelFormProps } from './ModelForm'
import { switchModelModalMessages as messages } from './messages'
import { toModelOptions } from './modelOptions'
import { pickDefaultModel } from './pickDefaultModel'
import { useConfiguredProviders } from './useConfiguredProviders'
import { useModelListing } from './useModelListing'

const otherProvider = 'configure_providers'

/** The user's input. Undefined values are replaced by suggestions. */
interface Entered {
  provider?: string
  model?: string
  /** Whether the user types the model's name instead of choosing it from the list. */
  usesTextField?: boolean
}

interface Props extends ModelFormProps {
  initialProvider?: string
  setView: SetView
}

/** Offers all models of the configured providers. */
export function ProviderModelForm({ initialProvider, setView, ...form }: Props) {
  const { formatMessage } = useIntl()
  const { current, onClose } = form
  const { providers, error } = useConfiguredProviders()
  const [entered, setEntered] = useState<Entered>({})
  const provider = entered.provider ?? initialProvider ?? current.provider ?? ''
  const record = providers?.find(({ name }) => name === provider)
  const listing = useModelListing(record)
  const options = listing
    ? toModelOptions(listing, formatMessage(messages.enterModelNotListed))
    : []

  const isUntouched = entered.provider === undefined && provider === current.provider
  const inUse = isUntouched ? current.model : undefined
  const model = (entered.model ?? inUse ?? pickDefaultModel(options) ?? '').trim()
  const listed = options.find(({ value }) => value === model)
  const name = record?.metadata.display_name ?? provider

  const providerOptions = [
    ...(providers ?? []).map(({ name, metadata }) => ({
      value: name,
      label: metadata.display_name,
    })),
    { value: otherProvider, label: formatMessage(messages.useOtherProvider) },
  ]

  function chooseProvider(wanted: string) {
    if (wanted !== otherProvider) return setEntered({ provider: wanted })
    setView('ConfigureProviders')
    onClose()
  }

  return (
    <ModelForm
      {...form}
      isTyped={!listed}
      selection={
        provider && model
          ? { name: model, provider, subtext: name, reasoning: listed?.reasoning }
          : undefined
      }
    >
      {(showErrors) => (
        <>
          <div className="flex flex-col gap-1.5">
            <StyledSelect
              isClearable
              blurInputOnSelect={false}
              aria-label={formatMessage(messages.providerPlaceholder)}
              placeholder={formatMessage(messages.providerPlaceholder)}
              options={providerOptions}
              value={provider ? { value: provider, label: name } : null}
              onChange={(option) => chooseProvider(option?.value ?? '')}
            />
            {error !== undefined && <ErrorText>{error}</ErrorText>}
            {showErrors && !provider && <FieldError message={messages.selectProvider} />}
          </div>
          {provider && (
            <ModelField
              key={provider}
              provider={provider}
              listing={listing}
              isLoading={!listing && (!providers || record !== undefined)}
              options={options}
              text={entered.model ?? model}
              usesTextField={entered.usesTextField}
              onChange={(text, usesTextField) =>
                setEntered({ ...entered, model: text, usesTextField })
              }
              error={showErrors && !model && <FieldError message={messages.selectOrEnterModel} />}
              openSettings={() => {
                setView('settings')
                onClose()
              }}
            />
          )}
        </>
      )}
    </ModelForm>
  )
}
