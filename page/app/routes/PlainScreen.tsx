import { type MessageDescriptor, useIntl } from 'react-intl'
import { BackButton } from '../../shell/navigation/BackButton'
import { useCloseHandler } from './closeRoute'

interface Props {
  title: MessageDescriptor
}

/** A route whose screen is not there yet: its title, and the way back. */
export function PlainScreen({ title }: Props) {
  const { formatMessage } = useIntl()
  const close = useCloseHandler()
  return (
    <div className="flex h-full flex-col items-start gap-4 bg-background-primary px-8 pt-14">
      <BackButton variant="ghost" className="-ml-4" onClick={close} />
      <h1 className="font-medium text-3xl">{formatMessage(title)}</h1>
    </div>
  )
}
