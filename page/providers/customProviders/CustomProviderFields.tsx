/*
 * Renders the inputs for a provider draft and holds no state of its own. Inputs show the draft's
 * values and report only the fields that changed, which the owner has to merge into the draft;
 * faults are passed in and shown at their fields. The API key group is a separate component
 * because it is either one part of the form or, when nothing else can be edited, all of it.
 */
import { useId } from 'react'
import { useIntl } from 'react-intl'
import type { ProviderCatalogTemplate } from '../../../protocol/records/providerCatalog'
import { CheckboxField } from '../../ui/CheckboxField'
import { FieldLabel } from '../../ui/FieldLabel'
import { StyledSelect } from '../../ui/StyledSelect'
import { TextField } from '../../ui/TextField'
import { CustomHeaders } from './CustomHeaders'
import type { DraftFaults } from './findDraftFaults'
import { ModelCapabilities } from './ModelCapabilities'
import { customProviderFormMessages as messages } from './messages'
import type { ProviderDraft } from './providerDraft'
import { customProviderEngines } from './providerEngine'

/**
 * The type select looks up its labels here by engine, so an engine added to
 * `customProviderEngines` needs an entry too.
 */
const engineLabels = {
  openai_compatible: messages.openaiCompatible,
  anthropic_compatible: messages.anthropicCompatible,
  ollama_compatible: messages.ollamaCompatible,
}

interface Props {
  draft: ProviderDraft
  onChange: (change: Partial<ProviderDraft>) => void
  faults: DraftFaults
  /**
   * When given, its model capabilities are listed, its variable name is added to the key's label,
   * and the key field takes the focus.
   */
  template?: ProviderCatalogTemplate
  /**
   * When true, the key isn't marked as required and its placeholder is the one for existing
   * providers.
   */
  isEdit: boolean
  /** When false, only the API key can be changed. */
  isEditable: boolean
}

export function CustomProviderFields(props: Props) {
  const { formatMessage } = useIntl()
  const { draft, onChange, faults, template, isEdit, isEditable } = props
  // Connects the label to the input inside the select.
  const typeId = useId()
  // Has to stay below the hooks, since React needs the same hooks in the same order on each
  // render.
  if (!isEditable) return <KeyFields {...props} />

  // Rebuilt on each render, as the labels depend on the language. The select works with whole
  // options, so the draft's engine is turned into one through `find`: `ollama_compatible` selects
  // the option with that value.
  const engines = customProviderEngines.map((value) => ({
    value,
    label: formatMessage(engineLabels[value]),
  }))
  // The select's handler ignores an empty option, so the engine can be changed but not cleared.
  // `CustomHeaders` gets `onChange` unwrapped, because the header fields it reports already form a
  // partial draft.
  return (
    <>
      <div className="flex flex-col gap-1.5">
        <FieldLabel htmlFor={typeId} isRequired>
          {formatMessage(messages.providerType)}
        </FieldLabel>
        <StyledSelect
          inputId={typeId}
          isSearchable={false}
          options={engines}
          value={engines.find(({ value }) => value === draft.engine)}
          onChange={(option) => option && onChange({ engine: option.value })}
        />
      </div>
      <TextField
        label={formatMessage(messages.displayName)}
        required
        // A template fills in everything but the API key, which then gets the focus.
        autoFocus={!isEdit && !template}
        placeholder={formatMessage(messages.displayNamePlaceholder)}
        value={draft.displayName}
        onChange={(displayName) => onChange({ displayName })}
        fault={faults.displayName}
      />
      <TextField
        label={formatMessage(messages.apiUrl)}
        required
        placeholder={formatMessage(messages.apiUrlPlaceholder)}
        value={draft.apiUrl}
        onChange={(apiUrl) => onChange({ apiUrl })}
        fault={faults.apiUrl}
      />
      <TextField
        label={formatMessage(messages.apiBasePath)}
        placeholder={formatMessage(messages.apiBasePathPlaceholder)}
        hint={messages.apiBasePathHint}
        value={draft.basePath}
        onChange={(basePath) => onChange({ basePath })}
      />
      <KeyFields {...props} />
      <div className="flex flex-col gap-2">
        <TextField
          label={formatMessage(messages.availableModels)}
          required
          placeholder={formatMessage(messages.modelsPlaceholder)}
          value={draft.models}
          onChange={(models) => onChange({ models })}
          fault={faults.models}
        />
        {template && <ModelCapabilities template={template} />}
      </div>
      <div className="flex flex-col gap-3">
        <CheckboxField
          label={messages.supportsStreaming}
          checked={draft.supportsStreaming}
          onChange={(supportsStreaming) => onChange({ supportsStreaming })}
        />
        <CheckboxField
          label={messages.alwaysUseToolshim}
          checked={draft.toolshim}
          onChange={(toolshim) => onChange({ toolshim })}
        />
        <CheckboxField
          label={messages.respectSystemProxy}
          hint={messages.respectSystemProxyHint}
          checked={draft.respectSystemProxy}
          onChange={(respectSystemProxy) => onChange({ respectSystemProxy })}
        />
      </div>
      <CustomHeaders
        headers={draft.headers}
        newHeader={draft.newHeader}
        showsRepeated={faults.headers ?? false}
        onChange={onChange}
      />
    </>
  )
}

/**
 * Toggling the box also empties the key, in both directions. After typing `secret` and unticking,
 * the draft has no key and `requiresAuth` is false, so a key that is no longer visible isn't
 * submitted. Ticking the box again starts with an empty field.
 */
function KeyFields({ draft, onChange, faults, template, isEdit }: Props) {
  const { formatMessage } = useIntl()
  // The fieldset has no legend and takes its name from the paragraph with this id.
  const titleId = useId()
  // When a stored provider is edited, the field can be empty although a key exists, so the
  // placeholder differs.
  const placeholder = isEdit ? messages.apiKeyPlaceholderExisting : messages.apiKeyPlaceholderNew
  // The key asks for the focus only with a template, and the display name only without one, so
  // they never compete. With a template that needs no key, neither field asks for it.
  return (
    <fieldset aria-labelledby={titleId} className="flex flex-col gap-3">
      <div className="flex flex-col gap-1">
        <p id={titleId} className="text-sm">
          {formatMessage(messages.authentication)}
        </p>
        <p className="text-text-quiet text-xs">{formatMessage(messages.authHint)}</p>
      </div>
      <CheckboxField
        label={messages.requiresApiKey}
        checked={draft.requiresAuth}
        onChange={(requiresAuth) => onChange({ requiresAuth, apiKey: '' })}
      />
      {draft.requiresAuth && (
        <TextField
          type="password"
          // Keeps browsers from saving the key or filling in another password.
          autoComplete="new-password"
          label={
            <>
              {formatMessage(messages.apiKey)}
              {template?.envVar && <span className="text-text-quiet"> ({template.envVar})</span>}
            </>
          }
          required={!isEdit}
          autoFocus={template !== undefined}
          placeholder={formatMessage(placeholder)}
          value={draft.apiKey}
          onChange={(apiKey) => onChange({ apiKey })}
          fault={faults.apiKey}
        />
      )}
    </fieldset>
  )
}
