import { Check, Copy } from 'lucide-react'
import { useEffect, useRef, useState } from 'react'
import { useIntl } from 'react-intl'
import { markdownContentMessages } from '../messages'

const copiedMs = 2000

export function CopyCodeButton({ code }: { code: string }) {
  const label = useIntl().formatMessage(markdownContentMessages.copyCode)
  const [isCopied, setCopied] = useState(false)
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined)
  useEffect(() => () => clearTimeout(timer.current), [])

  const copy = async () => {
    try {
      await navigator.clipboard.writeText(code)
    } catch (error) {
      console.error('Failed to copy text: ', error)
      return
    }
    setCopied(true)
    clearTimeout(timer.current)
    timer.current = setTimeout(() => setCopied(false), copiedMs)
  }

  const Icon = isCopied ? Check : Copy
  return (
    <button type="button" className="copy-code" title={label} aria-label={label} onClick={copy}>
      <Icon aria-hidden="true" />
    </button>
  )
}
