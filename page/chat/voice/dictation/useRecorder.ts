/*
 * Creates one recorder per component and links it to React: callbacks go through stable wrappers,
 * and state comes back through the store.
 */
import { useEffect, useState } from 'react'
import { useStableCallback } from '../../../core/hooks/useStableCallback'
import { useStore } from '../../../core/store'
import { usePreferredMic } from '../usePreferredMic'
import { createRecorder, type RecorderOptions } from './recorder'
import { untilComposed } from './untilComposed'

/**
 * Recorder that always calls the latest callbacks and stops when the component unmounts. The last
 * texts still arrive after that.
 */
export function useRecorder(options: Omit<RecorderOptions, 'getPreferredMic'>) {
  const getPreferredMic = usePreferredMic()
  const callbacks = {
    recognise: useStableCallback(async (audio: string) => {
      const text = await options.recognise(audio)
      // Delays the finished text, not the request, until the input method is done.
      await untilComposed()
      return text
    }),
    onText: useStableCallback(options.onText),
    onError: useStableCallback(options.onError),
  }
  const onPartial = useStableCallback((text: string) => options.onPartial?.(text))
  // Runs for the first render only. Later changes of `rules`, or an `onPartial` added later, don't
  // reach the recorder.
  const [recorder] = useState(() =>
    createRecorder({
      ...options,
      ...callbacks,
      getPreferredMic,
      onPartial: options.onPartial && onPartial,
    }),
  )
  useEffect(() => () => void recorder.stop(), [recorder])
  const { start, stop } = recorder
  return { ...useStore(recorder), start, stop }
}
