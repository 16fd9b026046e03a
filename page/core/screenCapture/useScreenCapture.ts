import { useRef, useState } from 'react'
import { type MessageDescriptor, useIntl } from 'react-intl'
import type { ScreenCapture } from '../../../bridge/records/system'
import { showErrorToast } from '../../ui/toasts/showToast'

type Failure = Exclude<Extract<ScreenCapture, { ok: false }>['error'], 'cancelled'>

const failed = (): ScreenCapture => ({ ok: false, error: 'failed' })

/** Captures the screen and holds the picture while the user draws on it. */
export function useScreenCapture(
  messages: Record<'title' | Failure, MessageDescriptor>,
  focusTextBox: () => void,
) {
  const { formatMessage } = useIntl()
  const isBusy = useRef(false)
  const [isCapturing, setIsCapturing] = useState(false)
  const [picture, setPicture] = useState<string>()

  return {
    isCapturing,
    /** The captured picture while the user draws on it. */
    picture,

    async capture() {
      // A second capture would replace the picture that the user is drawing on.
      if (isBusy.current) return
      isBusy.current = true
      setIsCapturing(true)
      const answer = await hostBridge.captureScreen().catch(failed)
      setIsCapturing(false)
      if (answer.ok) {
        // Where the focus returns when the drawing editor closes.
        focusTextBox()
        setPicture(answer.dataUrl)
        return
      }
      isBusy.current = false
      if (answer.error === 'cancelled') return
      showErrorToast({
        title: formatMessage(messages.title),
        msg: formatMessage(messages[answer.error]),
      })
      if (answer.error === 'permission') void hostBridge.openScreenRecordingSettings()
    },

    leave() {
      isBusy.current = false
      setPicture(undefined)
    },
  }
}
