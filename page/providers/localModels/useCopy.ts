/*
 * Copies a command through the host and remembers it briefly, so that a view can mark the one just
 * copied.
 */
import { useEffect, useRef, useState } from 'react'

const copiedMs = 1800

/** Copies commands, and tells for a moment which one was the last. */
export function useCopy() {
  const [copied, setCopied] = useState<string>()
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined)
  useEffect(() => () => clearTimeout(timer.current), [])

  async function copy(command: string) {
    try {
      await hostBridge.writeClipboardText(command)
    } catch (error) {
      console.error('Failed to copy a command:', error)
      return setCopied(undefined)
    }
    setCopied(command)
    // Without this, copying again after 1000 ms would lose its mark 800 ms later, when the first
    // timer fires.
    clearTimeout(timer.current)
    timer.current = setTimeout(() => setCopied(undefined), copiedMs)
  }

  return { copied, copy }
}
