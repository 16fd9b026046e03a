import { type FormEvent, useState } from 'react'
import { useIntl } from 'react-intl'
import type { RecipeParameter } from '../../../../protocol/records/recipes'
import { AnswerButton } from '../../../core/consent/AnswerButton'
import { Button } from '../../../ui/Button'
import {
  Dialog,
  DialogContent,
  DialogDescription,
  DialogFooter,
  DialogHeader,
  DialogTitle,
} from '../../../ui/Dialog'
import { ScrollingFields } from '../../../ui/ScrollingFields'
import { parameterInputModalMessages as messages } from './messages'
import { ParameterField } from './ParameterField'
import { findFault, getInitialValues } from './parameterValues'

interface Props {
  parameters: readonly RecipeParameter[]
  initialValues?: Readonly<Record<string, string>>
  /** Unsaved input of the same form, restored as it is, even if invalid. */
  typedValues?: Readonly<Record<string, string>>
  onChange?: (values: Record<string, string>) => void
  onSubmit: (values: Record<string, string>) => void
  onClose: () => void
}

/** Asks for a recipe's parameters before it starts. Closes only with its buttons. */
export function ParameterInputModal(props: Props) {
  const { parameters, initialValues = {}, typedValues, onChange, onSubmit, onClose } = props
  const intl = useIntl()
  const { formatMessage } = intl
  const [values, setValues] = useState(() =>
    typedValues
      ? new Map(Object.entries(typedValues))
      : getInitialValues(parameters, initialValues),
  )
  const [faults, setFaults] = useState<ReadonlyMap<string, string>>(new Map())
  const [isLeaving, setIsLeaving] = useState(false)
  const stayOpen = (event: Event) => event.preventDefault()
  const leave = () => (parameters.length > 0 ? setIsLeaving(true) : onClose())

  function change(key: string, value: string) {
    const changed = new Map(values).set(key, value)
    setValues(changed)
    onChange?.(Object.fromEntries(changed))
  }

  function submit(event: FormEvent<HTMLFormElement>) {
    event.preventDefault()
    const found = parameters.flatMap((parameter): [string, string][] => {
      const fault = findFault(parameter, values.get(parameter.key), intl)
      return fault ? [[parameter.key, fault]] : []
    })
    const wrong = new Map(found)
    setFaults(wrong)
    if (wrong.size === 0) return onSubmit(Object.fromEntries(values))
    const firstWrong =
      event.currentTarget.elements[parameters.findIndex(({ key }) => wrong.has(key))]
    if (firstWrong instanceof HTMLElement) firstWrong.focus()
  }

  return (
    <Dialog open onOpenChange={(open) => !open && leave()}>
      <DialogContent
        className="flex max-h-[85vh] flex-col"
        onPointerDownOutside={stayOpen}
        onEscapeKeyDown={stayOpen}
        {...(!isLeaving && { 'aria-describedby': undefined })}
      >
        <DialogHeader>
          <DialogTitle>
            {formatMessage(isLeaving ? messages.cancelRecipeSetup : messages.recipeParameters)}
          </DialogTitle>
          {isLeaving && <DialogDescription>{formatMessage(messages.whatToDo)}</DialogDescription>}
        </DialogHeader>
        {isLeaving ? (
          <div className="flex flex-col gap-2">
            <Button autoFocus onClick={() => setIsLeaving(false)}>
              {formatMessage(messages.backToForm)}
            </Button>
            <Button variant="outline" onClick={onClose}>
              {formatMessage(messages.startNewChat)}
            </Button>
          </div>
        ) : (
          <form noValidate onSubmit={submit} className="flex min-h-0 flex-col gap-4">
            <ScrollingFields data-runs>
              {parameters.map((parameter) => (
                <ParameterField
                  key={parameter.key}
                  parameter={parameter}
                  value={values.get(parameter.key) ?? ''}
                  fault={faults.get(parameter.key)}
                  onChange={(value) => change(parameter.key, value)}
                />
              ))}
            </ScrollingFields>
            <DialogFooter>
              <Button type="button" variant="outline" onClick={leave}>
                {formatMessage(messages.cancel)}
              </Button>
              <AnswerButton type="submit">{formatMessage(messages.startRecipe)}</AnswerButton>
            </DialogFooter>
          </form>
        )}
      </DialogContent>
    </Dialog>
  )
}
