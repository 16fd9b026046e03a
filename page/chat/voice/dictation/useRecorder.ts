import { useEffect, useState } from 'react'
import { useStore } from '../../../core/store'
import { useStableCallback } from '../../../core/useStableCallback'
import { createRecorder, type RecorderOptions } from './recorder'

/**
 * A recorder that listens as long as the component lives, and always calls its newest callbacks. The
 * last words still arrive after that.
 */
export function useRecorder(options: RecorderOptions) {
  const callbacks = {
    recognise: useStableCallback(options.recognise),
    onText: useStableCallback(options.onText),
    onError: useStableCallback(options.onError),
  }
  const onPartial = useStableCallback((text: string) => options.onPartial?.(text))
  const [recorder] = useState(() =>
    createRecorder({ ...options, ...callbacks, onPartial: options.onPartial && onPartial }),
  )
  useEffect(() => () => void recorder.stop(), [recorder])
  const { start, stop } = recorder
  return { ...useStore(recorder), start, stop }
}
