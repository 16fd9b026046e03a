import type { MessageDescriptor } from 'react-intl'
import { FormattedMessage } from 'react-intl'
import { ErrorText } from '../../ui/ErrorText'

export function FieldError({ message }: { message: MessageDescriptor }) {
  return (
    <ErrorText>
      <FormattedMessage {...message} />
    </ErrorText>
  )
}
