/*
 * Edits a record of texts through a pair of input fields and a list of the pairs added so far. A
 * typed pair is local state until both parts are filled; Enter, the add button or leaving the
 * fields then passes a new record to the parent. The list is drawn from the `values` prop, so it
 * changes only once the parent passes the new record back.
 */
import { Plus, Trash2 } from 'lucide-react'
import { useRef, useState } from 'react'
import { useIntl } from 'react-intl'
import { Button } from '../../../ui/Button'
import { Input } from '../../../ui/Input'
import { onEnter } from '../../../ui/onEnter'
import { onLeave } from '../../../ui/onLeave'
import { TooltipWrapper } from '../../../ui/TooltipWrapper'
import { keyValueEditorMessages as messages } from './messages'

type Values = Readonly<Record<string, string>>

interface Props {
  values: Values
  onChange: (values: Record<string, string>) => void
  keyPlaceholder?: string
  valuePlaceholder?: string
}

/** Edits the parameter values that are passed to a sub-recipe, by parameter name. */
export function KeyValueEditor({ values, onChange, keyPlaceholder, valuePlaceholder }: Props) {
  const { formatMessage } = useIntl()
  const [typed, setTyped] = useState({ key: '', value: '' })
  const keyField = useRef<HTMLInputElement>(null)
  const key = typed.key.trim()
  const value = typed.value.trim()
  const isWhole = key !== '' && value !== ''

  function add() {
    if (!isWhole) return
    // A computed key in a literal makes an own property even of '__proto__', where an assignment
    // would set the prototype and lose the pair. A known name keeps its place and gets the new
    // value: a=1, b=2 with a=3 added becomes a=3, b=2.
    onChange({ ...values, [key]: value })
    setTyped({ key: '', value: '' })
  }
  function addAndGoOn() {
    add()
    // `isWhole` still has its value from this render, although add() has just cleared the fields.
    // An incomplete pair leaves the focus where it is.
    if (isWhole) keyField.current?.focus()
  }
  function remove(removed: string) {
    // Object.fromEntries also defines own properties, so a '__proto__' pair survives the removal
    // of another one.
    onChange(Object.fromEntries(Object.entries(values).filter(([name]) => name !== removed)))
    // The clicked button disappears with its row, so the focus needs a new place.
    keyField.current?.focus()
  }

  const renderField = (part: 'key' | 'value', label: string) => (
    <Input
      ref={part === 'key' ? keyField : undefined}
      autoComplete="off"
      spellCheck={false}
      aria-label={label}
      placeholder={label}
      value={typed[part]}
      onChange={({ target }) => setTyped({ ...typed, [part]: target.value })}
      onKeyDown={onEnter(addAndGoOn)}
    />
  )

  return (
    <div className="flex flex-col gap-2">
      {/* Adds a complete pair on blur, so that it isn't lost when the user clicks Save. */}
      <fieldset onBlur={onLeave(add)} className="flex gap-2">
        {renderField('key', keyPlaceholder ?? formatMessage(messages.defaultKeyPlaceholder))}
        {renderField('value', valuePlaceholder ?? formatMessage(messages.defaultValuePlaceholder))}
        <Button
          variant="outline"
          aria-label={formatMessage(messages.addValue)}
          disabled={!isWhole}
          onClick={addAndGoOn}
        >
          <Plus />
        </Button>
      </fieldset>
      {Object.keys(values).length > 0 && (
        <ul className="divide-y divide-border-primary rounded-md border border-border-primary text-sm">
          {Object.entries(values).map(([name, text]) => (
            <Row key={name} name={name} text={text} onRemove={() => remove(name)} />
          ))}
        </ul>
      )}
    </div>
  )
}

function Row({ name, text, onRemove }: { name: string; text: string; onRemove: () => void }) {
  const { formatMessage } = useIntl()
  const label = formatMessage(messages.removeValue, { key: name })
  return (
    <li className="flex items-center gap-2 py-1 pr-1 pl-3">
      <code className="[overflow-wrap:anywhere]">{name}</code>
      <span className="text-text-quiet">=</span>
      <span className="min-w-0 flex-1 [overflow-wrap:anywhere]">{text}</span>
      <TooltipWrapper tooltipContent={label}>
        <Button variant="ghost" shape="round" size="sm" aria-label={label} onClick={onRemove}>
          <Trash2 />
        </Button>
      </TooltipWrapper>
    </li>
  )
}
