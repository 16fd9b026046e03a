/*
 * Edits the custom HTTP headers of a provider draft: a row of fields for each added header and,
 * below them, a pair of fields for the next one. The headers belong to the parent, which receives
 * changes through `onChange` and passes the new values back; the fault found when adding is kept
 * here. New headers must pass `findHeaderFault`, whereas a rename goes through `renameHeader`,
 * which refuses an impossible name without a message.
 */
import { Plus, X } from 'lucide-react'
import { Fragment, type KeyboardEvent, useId, useRef, useState } from 'react'
import { useIntl } from 'react-intl'
import { Button } from '../../ui/Button'
import { Input } from '../../ui/Input'
import { contextWindowOverridesMessages } from '../settings/messages'
import {
  type CustomHeaderRow,
  findHeaderFault,
  type HeaderFault,
  noHeader,
  renameHeader,
} from './customHeaders'
import { customProviderFormMessages as messages } from './messages'
import type { ProviderDraft } from './providerDraft'

const { remove } = contextWindowOverridesMessages

type Headers = Pick<ProviderDraft, 'headers' | 'newHeader'>

interface Props extends Headers {
  onChange: (change: Partial<Headers>) => void
}

/** The message stands at the end of a long form. */
const reveal = (element: HTMLElement | null) => element?.scrollIntoView({ block: 'nearest' })

export function CustomHeaders({ headers, newHeader, onChange }: Props) {
  const { formatMessage } = useIntl()
  const [fault, setFault] = useState<HeaderFault>()
  const nameField = useRef<HTMLInputElement>(null)
  const titleId = useId()
  const faultId = useId()

  function add() {
    // The result is stored even when there is no fault, which clears an older message.
    const found = findHeaderFault(headers, newHeader)
    setFault(found)
    if (found) return
    // Both changes go in one call, so the parent gets no state in between where the header is
    // listed and still being typed.
    onChange({ headers: [...headers, newHeader], newHeader: noHeader })
    nameField.current?.focus()
  }

  function removeRow(removed: CustomHeaderRow) {
    // Compares rows by identity, because names needn't be unique while rows are edited: several
    // may be empty at once.
    onChange({ headers: headers.filter((row) => row !== removed) })
    // Rows are keyed by index, so the focus would otherwise stay on a button that now removes the
    // next header, or be lost with the last row.
    nameField.current?.focus()
  }

  function addOnEnter(event: KeyboardEvent) {
    // Enter that confirms a word in an input method must not add the header.
    if (event.key !== 'Enter' || event.nativeEvent.isComposing) return
    // Keeps Enter from submitting a form around these fields.
    event.preventDefault()
    add()
  }

  const labelOf = {
    key: formatMessage(messages.headerNamePlaceholder),
    value: formatMessage(messages.valuePlaceholder),
  }
  // A function that returns an element, not a component: a component declared in here would be a
  // new type on each render, so its input would be mounted again and lose the focus with every
  // key.
  const renderNewField = (part: keyof CustomHeaderRow) => (
    <Input
      ref={part === 'key' ? nameField : undefined}
      autoComplete="off"
      spellCheck={false}
      aria-label={labelOf[part]}
      placeholder={labelOf[part]}
      aria-invalid={fault?.marks.includes(part) ?? false}
      aria-describedby={fault && faultId}
      value={newHeader[part]}
      onChange={({ target }) => {
        // Typing in either new field withdraws the message and both marks; the fields are checked
        // again at the next attempt to add.
        setFault(undefined)
        onChange({ newHeader: { ...newHeader, [part]: target.value } })
      }}
      onKeyDown={addOnEnter}
    />
  )

  return (
    <fieldset aria-labelledby={titleId} className="flex flex-col gap-2">
      <p id={titleId} className="text-sm">
        {formatMessage(messages.customHeaders)}
      </p>
      <p className="text-text-secondary text-xs">{formatMessage(messages.customHeadersHint)}</p>
      <div className="grid grid-cols-[1fr_1fr_auto] items-center gap-2">
        {headers.map((row, index) => (
          <Fragment key={index}>
            <Input
              aria-label={labelOf.key}
              spellCheck={false}
              value={row.key}
              onChange={({ target }) =>
                onChange({ headers: renameHeader(headers, row, target.value) })
              }
            />
            <Input
              aria-label={labelOf.value}
              spellCheck={false}
              value={row.value}
              onChange={({ target }) =>
                onChange({
                  headers: headers.map((other) =>
                    other === row ? { ...row, value: target.value } : other,
                  ),
                })
              }
            />
            <Button
              variant="ghost"
              shape="round"
              size="sm"
              aria-label={formatMessage(remove, { key: row.key })}
              onClick={() => removeRow(row)}
            >
              <X />
            </Button>
          </Fragment>
        ))}
        {renderNewField('key')}
        {renderNewField('value')}
        <Button variant="outline" onClick={add}>
          <Plus />
          {formatMessage(messages.add)}
        </Button>
      </div>
      {fault && (
        <p ref={reveal} id={faultId} role="alert" className="text-sm text-text-danger">
          {formatMessage(fault.message)}
        </p>
      )}
    </fieldset>
  )
}
