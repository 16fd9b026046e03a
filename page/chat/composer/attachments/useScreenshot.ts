import { useScreenCapture } from '../../../core/screenCapture/useScreenCapture'
import { chatInputMessages as messages } from '../messages'
import { countFreePlaces, showLimitError } from './imageLimit'
import { useAddImages } from './useAddImages'

const texts = {
  title: messages.screenshotTitle,
  permission: messages.screenshotPermission,
  portal: messages.screenshotWayland,
  failed: messages.screenshotFailed,
}

/** Takes a screenshot, which the user can annotate before it is attached. */
export function useScreenshot(chat: string, focusTextBox: () => void) {
  const addImages = useAddImages(chat)
  const { leave, ...screen } = useScreenCapture(texts, focusTextBox)
  return {
    ...screen,
    cancel: leave,

    attach(drawnOn: string) {
      leave()
      if (countFreePlaces(chat) > 0) addImages('image', [drawnOn])
      else showLimitError()
    },
  }
}
