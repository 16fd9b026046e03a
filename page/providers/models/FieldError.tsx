import type { MessageDescriptor } from 'react-intl'
import { FormattedMessage } from 'react-intl'

export function FieldError({ message }: { message: MessageDescriptor }) {
  return (
    <p role="alert" className="text-sm text-text-danger">
      <FormattedMessage {...message} />
    </p>
  )
}
