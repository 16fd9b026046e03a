import { useRef, useState } from 'react'
import { type MessageDescriptor, useIntl } from 'react-intl'
import type { ScreenCapture } from '../../../bridge/records/system'
import { showErrorToast } from '../../ui/toasts/showToast'

type Failure = Exclude<Extract<ScreenCapture, { ok: false }>['error'], 'cancelled'>

const failed = (): ScreenCapture => ({ ok: false, error: 'failed' })

/** Takes a picture of the screen, and keeps it while the user draws on it. */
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
    /** Waits for the user's marks. */
    picture,

    async capture() {
      // A second picture would take the place of one that is being drawn on.
      if (isBusy.current) return
      isBusy.current = true
      setIsCapturing(true)
      const answer = await hostBridge.captureScreen().catch(failed)
      setIsCapturing(false)
      if (answer.ok) {
        // Where the keyboard returns to when the drawing is done.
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
