import { useIntl } from 'react-intl'
import { localizeContextNotice } from '../content/localizeContextNotice'

/** Notice in the conversation that comes from neither the user nor the agent. */
export function InlineNotice({ item }: { item: { msg: string } }) {
  const intl = useIntl()
  return <p className="text-muted text-xs">{localizeContextNotice(item.msg, intl)}</p>
}
