import { Dialog } from 'radix-ui'
import { type KeyboardEvent, useRef, useState } from 'react'
import { useIntl } from 'react-intl'
import { zIndexLayers } from '../../../ui/zIndexLayers'
import { AnnotationCanvas } from './AnnotationCanvas'
import { AnnotationToolbar } from './AnnotationToolbar'
import { findCommand } from './annotatorKeys'
import { emptyDrawing, finishEntry, redo, undo } from './drawing'
import { annotateMessages as messages } from './messages'
import { exportPicture } from './paintPicture'
import { usePicture } from './usePicture'

interface Props {
  /** URL of the picture. */
  src: string
  /** Receives the annotated picture as the data URL of a PNG. */
  onConfirm: (dataUrl: string) => void
  onCancel: () => void
}

/** Lets the user draw on a screenshot. */
export const ScreenshotAnnotator = (props: Props) => <Annotator key={props.src} {...props} />

function Annotator({ src, onConfirm, onCancel }: Props) {
  const { formatMessage } = useIntl()
  const picture = usePicture(src)
  const [drawing, change] = useState(emptyDrawing)
  const content = useRef<HTMLDivElement>(null)
  const [openedFrom] = useState(() => document.activeElement)

  function confirm() {
    if (!picture || picture === 'failed') onCancel()
    else onConfirm(exportPicture(picture, finishEntry(drawing).annotations))
  }

  const commands = {
    cancel: () => (drawing.entry ? change({ ...drawing, entry: undefined }) : onCancel()),
    confirm,
    undo: () => change(undo),
    redo: () => change(redo),
  }

  function onKeyDown(event: KeyboardEvent) {
    // Hides the keys from the shortcuts of the page behind.
    event.stopPropagation()
    const command = findCommand(event, drawing)
    if (!command) return
    event.preventDefault()
    commands[command]()
  }

  return (
    <Dialog.Root open>
      <Dialog.Portal>
        <Dialog.Overlay
          className="popup-backdrop fixed inset-0 bg-black/50"
          style={{ zIndex: zIndexLayers.OVERLAY }}
        />
        <Dialog.Content
          ref={content}
          data-testid="screenshot-annotator"
          className="popup-backdrop fixed inset-[5%] flex flex-col rounded-xl border border-white/15 bg-neutral-900/90 text-sm text-white shadow-2xl outline-none backdrop-blur-md"
          style={{ zIndex: zIndexLayers.OVERLAY }}
          onKeyDown={onKeyDown}
          onEscapeKeyDown={(event) => event.preventDefault()}
          onInteractOutside={(event) => event.preventDefault()}
          onOpenAutoFocus={(event) => {
            event.preventDefault()
            content.current?.focus()
          }}
          onCloseAutoFocus={(event) => {
            event.preventDefault()
            if (openedFrom instanceof HTMLElement) openedFrom.focus()
          }}
        >
          <AnnotationToolbar
            drawing={drawing}
            change={change}
            onCancel={onCancel}
            onConfirm={confirm}
          />
          <div className="grid min-h-0 flex-1 place-items-center px-[2vw] py-4 [container-type:size]">
            {picture === 'failed' ? (
              <p role="alert">{formatMessage(messages.loadFailed)}</p>
            ) : (
              picture && <AnnotationCanvas picture={picture} drawing={drawing} change={change} />
            )}
          </div>
          <Dialog.Description className="p-2 text-center text-white/60 text-xs">
            {formatMessage(messages.hint)}
          </Dialog.Description>
        </Dialog.Content>
      </Dialog.Portal>
    </Dialog.Root>
  )
}
