/*
 * Shows one parameter as a card: a row with its name and, while expanded, the fields for editing
 * it. The card keeps no state. Edits go up as the key plus the changed fields, and the parent
 * merges them and passes the new parameter back down. `ParameterFields` picks the inputs that suit
 * the parameter's type and requirement, and `Choice` wraps the select for values from a fixed set.
 */
import { ChevronRight, Trash2, TriangleAlert } from 'lucide-react'
import { type MessageDescriptor, useIntl } from 'react-intl'
import type { RecipeParameter } from '../../../../../protocol/records/recipes'
import { Button } from '../../../../ui/Button'
import { cn } from '../../../../ui/cn'
import { Field } from '../../../../ui/Field'
import { StyledSelect } from '../../../../ui/StyledSelect'
import { TextAreaField, TextField } from '../../../../ui/TextField'
import { TooltipWrapper } from '../../../../ui/TooltipWrapper'
import { parameterInputMessages as messages } from './messages'

interface Props {
  parameter: RecipeParameter
  /**
   * Receives only the fields that changed, so the caller has to merge them into the parameter with
   * this key.
   */
  onChange: (key: string, change: Partial<RecipeParameter>) => void
  /**
   * Without it the card has no delete button.
   */
  onDelete?: (key: string) => void
  /** True when no text of the recipe uses the parameter. */
  isUnused?: boolean
  isExpanded?: boolean
  /**
   * Without it the name is plain text instead of a button, and the card stays as `isExpanded`
   * says.
   */
  onToggleExpanded?: (key: string) => void
}

/** Edits a parameter that a recipe asks for when it starts. */
export function ParameterInput(props: Props) {
  // `isExpanded` defaults to true, so a caller that leaves out the toggle still gets the fields.
  const { parameter, onDelete, isUnused = false, isExpanded = true, onToggleExpanded } = props
  const { formatMessage } = useIntl()
  const { key } = parameter
  const deleteLabel = formatMessage(messages.deleteParameter, { key })
  const name = <code className="min-w-0 text-sm [overflow-wrap:anywhere]">{key}</code>
  // The toggle's clickable area covers the whole row. The unused mark and the delete button are
  // `relative` and come later in the row, which puts them above that area. Without this, a click
  // on the bin would toggle the card, and the tooltip of the mark wouldn't react to the pointer.
  return (
    <section
      aria-label={key}
      className="rounded-md border border-border-primary bg-background-primary"
    >
      <div className="relative flex min-h-10 items-center gap-2 px-3 py-1">
        {onToggleExpanded ? (
          <button
            type="button"
            aria-expanded={isExpanded}
            onClick={() => onToggleExpanded(key)}
            // The `after:` classes stretch the clickable area over the whole row.
            className="flex min-w-0 cursor-pointer items-center gap-2 text-left outline-none after:absolute after:inset-0 after:rounded-md focus-visible:after:outline-2 focus-visible:after:outline-ring-info"
          >
            <ChevronRight
              className={cn('size-4 shrink-0 transition-transform', isExpanded && 'rotate-90')}
            />
            {name}
          </button>
        ) : (
          name
        )}
        {isUnused && (
          <TooltipWrapper
            tooltipContent={formatMessage(messages.unusedWarningTitle)}
            className="max-w-xs"
          >
            <span className="relative flex items-center gap-1 text-text-warning text-xs">
              <TriangleAlert className="size-3.5" />
              {formatMessage(messages.unused)}
            </span>
          </TooltipWrapper>
        )}
        {onDelete && (
          <TooltipWrapper tooltipContent={deleteLabel}>
            <Button
              variant="ghost"
              shape="round"
              size="sm"
              aria-label={deleteLabel}
              className="relative ml-auto"
              onClick={() => onDelete(key)}
            >
              <Trash2 />
            </Button>
          </TooltipWrapper>
        )}
      </div>
      {isExpanded && <ParameterFields {...props} />}
    </section>
  )
}

/**
 * The default value appears just for optional parameters and the options just for selects.
 * Switching the type or requirement sends that one field, so hidden values stay in the parameter
 * and return when the user switches back. Options are split at line breaks and joined again for
 * display. Empty lines have to survive this: `a` plus a line break becomes `['a', '']` and shows
 * as typed, whereas dropping the empty entry would swallow the line break.
 */
function ParameterFields({ parameter, onChange }: Props) {
  const { formatMessage } = useIntl()
  // `default` is a reserved word and can't name a variable, hence `usual`.
  const { key, description, input_type, requirement, default: usual, options } = parameter
  const change = (changed: Partial<RecipeParameter>) => onChange(key, changed)
  return (
    <div className="flex flex-col gap-4 border-border-primary border-t p-3">
      <TextField
        label={formatMessage(messages.description)}
        placeholder={formatMessage(messages.descriptionPlaceholder)}
        hint={messages.descriptionHelp}
        spellCheck
        value={description}
        onChange={(description) => change({ description })}
      />
      <div className="grid gap-4 sm:grid-cols-2">
        <Choice
          label={messages.inputType}
          choices={{
            string: messages.typeString,
            select: messages.typeSelect,
            number: messages.typeNumber,
            boolean: messages.typeBoolean,
          }}
          value={input_type}
          onChange={(input_type) => change({ input_type })}
        />
        <Choice
          label={messages.requirement}
          choices={{ required: messages.required, optional: messages.optional }}
          value={requirement}
          onChange={(requirement) => change({ requirement })}
        />
      </div>
      {requirement === 'optional' && (
        <TextField
          label={formatMessage(messages.defaultValue)}
          placeholder={formatMessage(messages.defaultValuePlaceholder)}
          value={usual ?? ''}
          onChange={(text) => change({ default: text })}
        />
      )}
      {input_type === 'select' && (
        <TextAreaField
          label={formatMessage(messages.optionsLabel)}
          placeholder={formatMessage(messages.optionsPlaceholder)}
          hint={messages.optionsHelp}
          rows={4}
          value={options?.join('\n') ?? ''}
          onChange={(text) => change({ options: text.split('\n') })}
        />
      )}
    </div>
  )
}

interface ChoiceProps<Value extends string> {
  label: MessageDescriptor
  /**
   * The keys must be values of the type, but some may be left out, so a caller can offer a part of
   * them.
   */
  choices: { [Offered in Value]?: MessageDescriptor }
  value: Value
  onChange: (value: Value) => void
}

/**
 * A select over the keys of `choices`, in the order in which they are written. A null option is
 * ignored, so the value can't be emptied here.
 */
function Choice<Value extends string>({ label, choices, value, onChange }: ChoiceProps<Value>) {
  const { formatMessage } = useIntl()
  // `Object.keys` is typed as returning plain strings, hence the cast. `toOption` can be called
  // before its declaration because function declarations are hoisted.
  const options = (Object.keys(choices) as Value[]).map((value) => toOption(value))
  /** A recipe file can contain a value that isn't offered here. The list shows it as it is. */
  function toOption(value: Value) {
    // Undefined is a real case at runtime. A value `date` from a file has no message and becomes
    // `{ value: 'date', label: 'date' }`. It is displayed as the current value but isn't among the
    // options, so it can't be picked again after a change.
    const message: MessageDescriptor | undefined = choices[value]
    return { value, label: message ? formatMessage(message) : value }
  }
  return (
    <Field label={formatMessage(label)}>
      {({ id }) => (
        <StyledSelect
          inputId={id}
          isSearchable={false}
          options={options}
          value={toOption(value)}
          onChange={(option) => option && onChange(option.value)}
        />
      )}
    </Field>
  )
}
