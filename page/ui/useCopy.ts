import { useEffect, useRef, useState } from 'react'

async function write(text: string, html: string | undefined): Promise<void> {
  if (html === undefined) return hostBridge.writeClipboardText(text)
  try {
    const item = new ClipboardItem({
      'text/plain': new Blob([text], { type: 'text/plain' }),
      'text/html': new Blob([html], { type: 'text/html' }),
    })
    await navigator.clipboard.write([item])
  } catch (error) {
    console.error('Failed to copy a formatted text:', error)
    await hostBridge.writeClipboardText(text)
  }
}

/** Copies texts. `copied` is the last copied text and is cleared after `copiedMs` milliseconds. */
export function useCopy(copiedMs = 2000) {
  const [copied, setCopied] = useState<string>()
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined)
  useEffect(() => () => clearTimeout(timer.current), [])

  /** `html` is for applications that accept formatted text. */
  async function copy(text: string, html?: string) {
    try {
      await write(text, html)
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
