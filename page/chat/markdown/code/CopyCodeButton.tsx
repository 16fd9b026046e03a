import { Check, Copy } from 'lucide-react'
import { useIntl } from 'react-intl'
import { useCopy } from '../../../ui/useCopy'
import { markdownContentMessages } from '../messages'

export function CopyCodeButton({ code }: { code: string }) {
  const label = useIntl().formatMessage(markdownContentMessages.copyCode)
  const { copied, copy } = useCopy()
  const Icon = copied === undefined ? Copy : Check
  return (
    <button
      type="button"
      className="copy-code"
      title={label}
      aria-label={label}
      onClick={() => copy(code)}
    >
      <Icon aria-hidden="true" />
    </button>
  )
}
