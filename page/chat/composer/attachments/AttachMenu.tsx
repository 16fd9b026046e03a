/*
 * Renders a composer's attach button with its menu, the file input and, once a picture was
 * captured, the annotator. Picked files go to one hook and screenshots to another, both bound to
 * the same chat; confirming or cancelling in the annotator leads back to the screenshot hook. A
 * capture starts from the menu or from a host event. While the chat is hidden, `Activity` keeps
 * the annotator's state, so a drawing is still there when the user returns.
 */
import { Camera, Paperclip, Upload } from 'lucide-react'
import { Activity, useRef } from 'react'
import { useIntl } from 'react-intl'
import { useHostEvent } from '../../../core/hooks/useHostEvent'
import { ScreenshotShortcut } from '../../../core/screenCapture/ScreenshotShortcut'
import { Button } from '../../../ui/Button'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuTrigger,
} from '../../../ui/DropdownMenu'
import { FileInput } from '../../../ui/FileInput'
import { TooltipWrapper } from '../../../ui/TooltipWrapper'
import { ScreenshotAnnotator } from '../annotator/ScreenshotAnnotator'
import { chatInputMessages as messages } from '../messages'
import type { TextBoxControls } from '../textBox/textBoxControls'
import { usePickedFiles } from './usePickedFiles'
import { useScreenshot } from './useScreenshot'

interface Props {
  /**
   * Names the chat whose attachments the menu changes.
   */
  chat: string
  textBox: TextBoxControls
  /** Only the visible one of several mounted composers handles the screenshot shortcut. */
  isVisible: boolean
}

/** Menu that attaches files and screenshots. */
export function AttachMenu({ chat, textBox, isVisible }: Props) {
  const { formatMessage } = useIntl()
  // The menu item opens the file dialog by clicking this input, which sits outside the menu so
  // that it doesn't depend on the menu being open.
  const fileInput = useRef<HTMLInputElement>(null)
  const attachFiles = usePickedFiles(chat)
  const screenshot = useScreenshot(chat, textBox.focus)
  useHostEvent('screen-capture-request', () => {
    // Each mounted composer listens, so without this check the hidden ones would capture too.
    // `void` marks the promise as deliberately not awaited.
    if (isVisible) void screenshot.capture()
  })

  return (
    <>
      <DropdownMenu>
        <TooltipWrapper tooltipContent={formatMessage(messages.attachFile)}>
          <DropdownMenuTrigger asChild>
            <Button
              variant="ghost"
              size="sm"
              shape="round"
              data-testid="chat-attach-button"
              aria-label={formatMessage(messages.addAttachment)}
              disabled={screenshot.isCapturing}
              className="text-text-secondary"
            >
              <Paperclip />
            </Button>
          </DropdownMenuTrigger>
        </TooltipWrapper>
        <DropdownMenuContent side="top" align="end">
          <DropdownMenuItem
            data-testid="chat-attach-local"
            onSelect={() => fileInput.current?.click()}
          >
            <Upload />
            {formatMessage(messages.attachLocal)}
          </DropdownMenuItem>
          <DropdownMenuItem data-testid="chat-attach-screenshot" onSelect={screenshot.capture}>
            <Camera />
            {formatMessage(messages.attachScreenshot)}
            <ScreenshotShortcut />
          </DropdownMenuItem>
        </DropdownMenuContent>
      </DropdownMenu>
      <FileInput
        ref={fileInput}
        onPick={(files) => {
          attachFiles(files)
          // Picking a file takes the focus away from the text box; this lets the user go on
          // typing.
          textBox.focus()
        }}
      />
      {screenshot.picture && (
        // Otherwise it would stay on top of the next chat, where the picture doesn't belong.
        <Activity mode={isVisible ? 'visible' : 'hidden'}>
          <ScreenshotAnnotator
            src={screenshot.picture}
            onConfirm={screenshot.attach}
            onCancel={screenshot.cancel}
          />
        </Activity>
      )}
    </>
  )
}
