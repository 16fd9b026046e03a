import { useState } from 'react'
import { useIntl } from 'react-intl'
import type { PredefinedModel } from '../../core/providers/predefinedModels'
import { FieldError } from './FieldError'
import { ModelForm, type ModelFormProps } from './ModelForm'
import { switchModelModalMessages as messages } from './messages'

interface Props extends ModelFormProps {
  models: readonly PredefinedModel[]
}

/** Offers only the models that the installation allows. */
export function PredefinedModelForm({ models, ...form }: Props) {
  const { formatMessage } = useIntl()
  const [chosen, setChosen] = useState<PredefinedModel>()
  const selection = chosen ?? models.find(({ name }) => name === form.current.model)
  return (
    <ModelForm {...form} selection={selection}>
      {(showErrors) => (
        <fieldset className="flex min-w-0 flex-col gap-2">
          <legend className="mb-2 text-sm text-text-quiet">
            {formatMessage(messages.chooseModel)}
          </legend>
          <div className="thin-scrollbar -mx-1 flex max-h-80 flex-col gap-1 overflow-y-auto p-1">
            {models.map((model, position) => (
              <label
                key={model.id ?? `${model.provider}/${model.name}/${position}`}
                className="flex cursor-pointer items-center gap-3 rounded-md border border-border-primary px-3 py-2 text-sm hover:bg-background-secondary has-checked:border-border-info"
              >
                <span className="min-w-0 flex-1">
                  <span className="flex items-center gap-2">
                    <span className="truncate">{model.alias || model.name}</span>
                    {model.alias?.includes('recommended') && (
                      <span className="rounded-full bg-background-secondary px-2 py-0.5 text-xs">
                        {formatMessage(messages.recommended)}
                      </span>
                    )}
                  </span>
                  <span className="block truncate text-text-quiet text-xs">
                    {model.subtext} • {model.provider}
                  </span>
                </span>
                <input
                  type="radio"
                  name="predefined-model"
                  checked={model === selection}
                  onChange={() => setChosen(model)}
                />
              </label>
            ))}
          </div>
          {showErrors && !selection && <FieldError message={messages.selectModel} />}
        </fieldset>
      )}
    </ModelForm>
  )
}
