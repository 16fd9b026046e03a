import { type FormEvent, type ReactNode, useEffect, useRef, useState } from 'react'
import { useIntl } from 'react-intl'
import { getErrorMessage } from '../../core/errors'
import { ErrorText } from '../../ui/ErrorText'
import { ScrollingFields } from '../../ui/ScrollingFields'
import type { DraftFaults } from './findDraftFaults'
import { customProviderFormMessages as messages } from './messages'

interface Props {
  faults: DraftFaults
  onSave: () => Promise<void>
  /** Called on each change to a field. */
  onEdit?: () => void
  /** Renders the fields. Gets no faults until the user has first tried to save. */
  children: (shownFaults: DraftFaults) => ReactNode
  footer: ReactNode
}

/** Saves a valid draft; otherwise moves the focus to the first invalid field. */
export function DraftForm({ faults, onSave, onEdit, children, footer }: Props) {
  const { formatMessage } = useIntl()
  const [refusals, setRefusals] = useState(0)
  const [failure, setFailure] = useState<string>()
  const form = useRef<HTMLFormElement>(null)

  useEffect(() => {
    if (refusals === 0) return
    const field = form.current?.querySelector<HTMLElement>('[aria-invalid=true]')
    field?.focus()
    // Focusing scrolls only the field into view, not the error below it.
    const fault = document.getElementById(field?.getAttribute('aria-describedby') ?? '')
    fault?.scrollIntoView({ block: 'nearest' })
  }, [refusals])

  async function submit(event: FormEvent) {
    event.preventDefault()
    setFailure(undefined)
    if (Object.keys(faults).length > 0) return setRefusals(refusals + 1)
    try {
      await onSave()
    } catch (error) {
      console.error('Failed to save custom provider:', error)
      setFailure(getErrorMessage(error))
    }
  }

  return (
    <form
      ref={form}
      noValidate
      onSubmit={submit}
      onChange={onEdit}
      className="flex min-h-0 flex-col gap-4"
    >
      <ScrollingFields>{children(refusals > 0 ? faults : {})}</ScrollingFields>
      {failure !== undefined && (
        <ErrorText>
          {formatMessage(messages.submitError)} {failure}
        </ErrorText>
      )}
      {footer}
    </form>
  )
}
