import { Camera, Paperclip, Upload } from 'lucide-react'
import { useRef } from 'react'
import { useIntl } from 'react-intl'
import { ScreenshotAnnotator } from '../../chat/composer/annotator/ScreenshotAnnotator'
import { useHostEvent } from '../../core/hooks/useHostEvent'
import { ScreenshotShortcut } from '../../core/screenCapture/ScreenshotShortcut'
import { useScreenCapture } from '../../core/screenCapture/useScreenCapture'
import { Button } from '../../ui/Button'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuTrigger,
} from '../../ui/DropdownMenu'
import { FileInput } from '../../ui/FileInput'
import { showErrorToast } from '../../ui/toasts/showToast'
import { colabComposerMessages as messages } from './messages'
import { screenshotFileName, screenshotToFile } from './screenshotFile'

interface Props {
  disabled: boolean
  onAttach: (files: readonly File[]) => void
  focusTextBox: () => void
}

const captureTexts = {
  title: messages.screenshot,
  permission: messages.screenshotPermission,
  portal: messages.screenshotWayland,
  failed: messages.screenshotFailed,
}

/** Menu that attaches files and screenshots. */
export function ColabAttachMenu({ disabled, onAttach, focusTextBox }: Props) {
  const { formatMessage } = useIntl()
  const fileInput = useRef<HTMLInputElement>(null)
  const screen = useScreenCapture(captureTexts, focusTextBox)
  useHostEvent('screen-capture-request', () => {
    if (!disabled) void screen.capture()
  })

  async function attachScreenshot(drawnOn: string) {
    screen.leave()
    try {
      onAttach([await screenshotToFile(drawnOn, screenshotFileName(new Date()))])
    } catch (error) {
      console.error('A screenshot could not be attached:', error)
      const title = formatMessage(messages.screenshot)
      showErrorToast({ title, msg: formatMessage(messages.screenshotEncodeFailed) })
    }
  }

  return (
    <>
      <DropdownMenu>
        <DropdownMenuTrigger asChild>
          <Button
            variant="ghost"
            size="sm"
            shape="round"
            disabled={disabled}
            title={formatMessage(messages.attachTooltip)}
            aria-label={formatMessage(messages.attachFailed)}
            className="text-text-quiet"
          >
            <Paperclip />
          </Button>
        </DropdownMenuTrigger>
        <DropdownMenuContent side="top" align="end">
          <DropdownMenuItem onSelect={() => fileInput.current?.click()}>
            <Upload />
            {formatMessage(messages.uploadLocal)}
          </DropdownMenuItem>
          <DropdownMenuItem disabled={screen.isCapturing} onSelect={screen.capture}>
            <Camera />
            {formatMessage(messages.screenshot)}
            <ScreenshotShortcut />
          </DropdownMenuItem>
        </DropdownMenuContent>
      </DropdownMenu>
      <FileInput
        ref={fileInput}
        onPick={(files) => {
          onAttach(files)
          focusTextBox()
        }}
      />
      {screen.picture && (
        <ScreenshotAnnotator
          src={screen.picture}
          onConfirm={attachScreenshot}
          onCancel={screen.leave}
        />
      )}
    </>
  )
}
