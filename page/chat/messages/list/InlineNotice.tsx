import { useIntl } from 'react-intl'
import { localizeContextNotice } from '../content/contextNotices'

/** A word about the conversation that nobody in it has said. */
export function InlineNotice({ item }: { item: { msg: string } }) {
  const intl = useIntl()
  return <p className="text-muted text-xs">{localizeContextNotice(item.msg, intl)}</p>
}
