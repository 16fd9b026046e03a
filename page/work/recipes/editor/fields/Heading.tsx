/*
 * Formats two message descriptors into an `h3` title and a quieter line below it, which gives the
 * groups of the form a common look.
 */
import { type MessageDescriptor, useIntl } from 'react-intl'

interface Props {
  label: MessageDescriptor
  description: MessageDescriptor
}

/** Heading of a group of fields. */
export function Heading({ label, description }: Props) {
  const { formatMessage } = useIntl()
  return (
    <div className="flex flex-col gap-0.5">
      <h3 className="font-medium text-sm">{formatMessage(label)}</h3>
      <p className="text-text-quiet text-xs">{formatMessage(description)}</p>
    </div>
  )
}
