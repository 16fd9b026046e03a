import { useEffect, useRef, useState } from 'react'

const copiedMs = 2000

/** Copies texts, and tells for a moment which one was the last. */
export function useCopy() {
  const [copied, setCopied] = useState<string>()
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined)
  useEffect(() => () => clearTimeout(timer.current), [])

  async function copy(text: string) {
    try {
      await hostBridge.writeClipboardText(text)
    } catch (error) {
      console.error('Failed to copy a text:', error)
      return setCopied(undefined)
    }
    setCopied(text)
    clearTimeout(timer.current)
    timer.current = setTimeout(() => setCopied(undefined), copiedMs)
  }

  return { copied, copy }
}
