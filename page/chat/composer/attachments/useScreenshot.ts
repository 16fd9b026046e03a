import { useRef, useState } from 'react'
import { useIntl } from 'react-intl'
import type { ScreenCapture } from '../../../../bridge/records/system'
import { showErrorToast } from '../../../ui/toasts/showToast'
import { chatInputMessages as messages } from '../messages'
import { countFreePlaces, tellOfLimit, useAddImages } from './useAddImages'

const failures = {
  permission: messages.screenshotPermission,
  portal: messages.screenshotWayland,
  failed: messages.screenshotFailed,
}

const failed = (): ScreenCapture => ({ ok: false, error: 'failed' })

/** Takes a picture of the screen, which the user may draw on before it is attached. */
export function useScreenshot(chat: string, focusTextBox: () => void) {
  const { formatMessage } = useIntl()
  const addImages = useAddImages(chat)
  const isBusy = useRef(false)
  const [isCapturing, setIsCapturing] = useState(false)
  /** Waits for the user's marks. */
  const [picture, setPicture] = useState<string>()

  function leave() {
    isBusy.current = false
    setPicture(undefined)
  }

  return {
    isCapturing,
    picture,
    cancel: leave,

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
      const title = formatMessage(messages.screenshotTitle)
      showErrorToast({ title, msg: formatMessage(failures[answer.error]) })
      if (answer.error === 'permission') void hostBridge.openScreenRecordingSettings()
    },

    attach(drawnOn: string) {
      leave()
      if (countFreePlaces(chat) > 0) addImages('image', [drawnOn])
      else tellOfLimit()
    },
  }
}
