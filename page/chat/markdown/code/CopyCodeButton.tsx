import { Check, Copy } from 'lucide-react'
import { useIntl } from 'react-intl'
import { useBriefly } from '../../../core/useBriefly'
import { markdownContentMessages } from '../messages'

export function CopyCodeButton({ code }: { code: string }) {
  const label = useIntl().formatMessage(markdownContentMessages.copyCode)
  const [isCopied, showCopied] = useBriefly(2000)

  const copy = async () => {
    try {
      await navigator.clipboard.writeText(code)
      showCopied()
    } catch (error) {
      console.error('Failed to copy text: ', error)
    }
  }

  const Icon = isCopied ? Check : Copy
  return (
    <button type="button" className="copy-code" title={label} aria-label={label} onClick={copy}>
      <Icon aria-hidden="true" />
    </button>
  )
}
