import { TriangleAlert } from 'lucide-react'
import { type ReactNode, useId, useState } from 'react'
import { useIntl } from 'react-intl'
import { localProvider } from '../../core/providers/providers'
import { Button } from '../../ui/Button'
import { Input } from '../../ui/Input'
import { StyledSelect } from '../../ui/StyledSelect'
import type { ProviderModelListing } from './listProviderModels'
import { switchModelModalMessages as messages } from './messages'
import { customOption, type ModelOption, searchModelOptions } from './modelOptions'

interface Props {
  provider: string
  listing?: ProviderModelListing
  isLoading: boolean
  options: readonly ModelOption[]
  text: string
  /**
   * True while the user types a model's name instead of choosing from the list, false after they
   * went back to the list.
   */
  usesTextField?: boolean
  onChange: (text: string | undefined, usesTextField: boolean) => void
  error: ReactNode
  openSettings: () => void
}

export function ModelField(props: Props) {
  const { provider, listing, isLoading, options, usesTextField, onChange, openSettings } = props
  const { formatMessage } = useIntl()
  const hasModels = options.some(({ value }) => value !== customOption)

  if (provider === localProvider && !isLoading && !hasModels)
    return (
      <Notice title={formatMessage(messages.localModelsTitle)}>
        <p>{formatMessage(messages.localModelsDescription)}</p>
        <Button variant="outline" size="sm" className="mt-1 self-start" onClick={openSettings}>
          {formatMessage(messages.goToSettings)}
        </Button>
      </Notice>
    )
  if (listing?.error)
    return (
      <>
        <Notice title={formatMessage(messages.couldNotContactProvider)}>
          <p className="[overflow-wrap:anywhere]">{listing.error}</p>
          <p>{formatMessage(messages.checkProviderConfig)}</p>
        </Notice>
        <ModelNameInput {...props} />
      </>
    )
  if (usesTextField)
    return (
      <ModelNameInput {...props} autoFocus>
        <Button variant="link" size="xs" onClick={() => onChange(props.text || undefined, false)}>
          {formatMessage(messages.backToModelList)}
        </Button>
      </ModelNameInput>
    )
  return <ModelSelect {...props} />
}

function Notice({ title, children }: { title: string; children: ReactNode }) {
  return (
    <div className="flex gap-3 rounded-md border border-border-warning bg-background-warning/10 p-3 text-sm">
      <TriangleAlert className="mt-0.5 size-4 shrink-0" />
      <div className="flex min-w-0 flex-col gap-1">
        <p className="font-medium">{title}</p>
        {children}
      </div>
    </div>
  )
}

function ModelNameInput({
  text,
  usesTextField = false,
  onChange,
  error,
  autoFocus,
  children,
}: Props & { autoFocus?: boolean; children?: ReactNode }) {
  const { formatMessage } = useIntl()
  const id = useId()
  return (
    <div className="flex flex-col gap-1.5">
      <div className="flex items-center justify-between">
        <label htmlFor={id} className="text-sm text-text-quiet">
          {formatMessage(messages.customModelName)}
        </label>
        {children}
      </div>
      <Input
        id={id}
        autoFocus={autoFocus}
        spellCheck={false}
        value={text}
        onChange={(event) => onChange(event.target.value, usesTextField)}
        placeholder={formatMessage(messages.typeModelName)}
      />
      {error}
    </div>
  )
}

function ModelSelect({ listing, isLoading, options, text, usesTextField, onChange, error }: Props) {
  const { formatMessage } = useIntl()
  const [search, setSearch] = useState('')
  const isLoaded = !isLoading

  return (
    <div className="flex flex-col gap-1.5">
      <StyledSelect
        isClearable
        autoFocus={usesTextField === false}
        blurInputOnSelect={false}
        isDisabled={isLoading}
        aria-label={formatMessage(messages.selectModelPlaceholder)}
        placeholder={formatMessage(
          isLoading ? messages.loadingModels : messages.selectModelPlaceholder,
        )}
        options={searchModelOptions(options, search)}
        filterOption={null}
        onInputChange={setSearch}
        value={isLoaded && text ? { value: text, label: text } : null}
        onChange={(option) => {
          const isCustom = option?.value === customOption
          onChange(isCustom ? '' : (option?.value ?? ''), isCustom)
        }}
      />
      {error}
      {listing?.warning && <p className="text-sm text-text-quiet">{listing.warning}</p>}
    </div>
  )
}
