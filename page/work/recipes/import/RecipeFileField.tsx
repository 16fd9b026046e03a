import { X } from 'lucide-react'
import { useState } from 'react'
import { useIntl } from 'react-intl'
import { Button } from '../../../ui/Button'
import { Field } from '../../../ui/Field'
import { keyValueMessages } from '../../../ui/keyValues/messages'
import { importRecipeFormMessages as messages } from './messages'
import { RecipeStructureDialog } from './RecipeStructureDialog'

interface Props {
  file?: File
  fault?: string
  disabled: boolean
  onChange: (file?: File) => void
}

/** Sets the file of an uncontrolled file input, which loses it when it is unmounted. */
function showFile(input: HTMLInputElement | null, file?: File) {
  if (!input || input.files?.[0] === file) return
  input.value = ''
  if (!file) return
  const transfer = new DataTransfer()
  transfer.items.add(file)
  input.files = transfer.files
}

export function RecipeFileField({ file, fault, disabled, onChange }: Props) {
  const { formatMessage } = useIntl()
  const [showsStructure, setShowsStructure] = useState(false)
  return (
    <div className={disabled ? 'opacity-50' : undefined}>
      <Field
        label={formatMessage(messages.recipeFileLabel)}
        hint={messages.recipeFileHint}
        fault={fault}
        action={
          <Button
            variant="link"
            size="xs"
            className="px-0"
            disabled={disabled}
            onClick={() => setShowsStructure(true)}
          >
            {formatMessage(messages.example)}
          </Button>
        }
      >
        {(field) => (
          <div className="flex items-center gap-2">
            <input
              {...field}
              ref={(input) => showFile(input, file)}
              type="file"
              accept=".yaml,.yml,.json"
              disabled={disabled}
              onChange={({ target }) => onChange(target.files?.[0])}
              className="min-w-0 flex-1 cursor-pointer rounded-md text-sm file:mr-3 file:h-9 file:cursor-pointer file:rounded-md file:border file:border-border-primary file:border-solid file:bg-transparent file:px-4 file:text-text-primary hover:file:bg-background-secondary disabled:cursor-not-allowed disabled:file:cursor-not-allowed"
            />
            {file && (
              <Button
                variant="ghost"
                shape="round"
                size="sm"
                aria-label={formatMessage(keyValueMessages.remove, { key: file.name })}
                onClick={() => onChange(undefined)}
              >
                <X />
              </Button>
            )}
          </div>
        )}
      </Field>
      {showsStructure && <RecipeStructureDialog onClose={() => setShowsStructure(false)} />}
    </div>
  )
}
