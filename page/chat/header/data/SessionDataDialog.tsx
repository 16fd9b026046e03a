/*
 * Shows the state of `useSessionData`, either as a loading line or as a collapsible JSON tree.
 * That state decides whether the dialog is open and which title and copy message apply. The dialog
 * itself only keeps the long text that the user has opened from the tree, which appears in a
 * second dialog nested in this one.
 */
import { LoaderCircle } from 'lucide-react'
import { useState } from 'react'
import { useIntl } from 'react-intl'
import { Button } from '../../../ui/Button'
import { Dialog, DialogContent, DialogFooter, DialogHeader, DialogTitle } from '../../../ui/Dialog'
import { type JsonText, JsonTreeView } from '../json/JsonTreeView'
import { sessionActionsHeaderMessages as messages } from '../messages'
import { copyText } from './copyText'
import { TextViewDialog } from './TextViewDialog'
import type { useSessionData } from './useSessionData'

const texts = {
  session: { title: messages.jsonTitle, copied: messages.copiedJson },
  modelInteractions: {
    title: messages.modelInteractionsTitle,
    copied: messages.copiedModelInteractions,
  },
}

/** Shows the backend's raw data of a session or of its model requests. */
export function SessionDataDialog({ data }: { data: ReturnType<typeof useSessionData> }) {
  const { formatMessage } = useIntl()
  // Set by a click on a shortened text in the tree, and back to undefined when the nested dialog
  // closes.
  const [text, setText] = useState<JsonText>()
  const { title, copied } = texts[data.kind]
  const isLoading = data.loading !== undefined
  // There are two ways to close. Closing through the dialog itself, for example with Escape, calls
  // `dismiss`, which also drops a running request. The Close button calls `hide`, which lets the
  // request finish and report its errors.
  return (
    <Dialog open={data.isOpen} onOpenChange={data.dismiss}>
      <DialogContent aria-describedby={undefined} className="sm:max-w-3xl">
        <DialogHeader>
          <DialogTitle>{formatMessage(title)}</DialogTitle>
        </DialogHeader>
        <div className="thin-scrollbar h-[60vh] overflow-auto rounded-md border border-border-primary p-3">
          {isLoading ? (
            <p role="status" className="flex items-center gap-2 text-sm text-text-secondary">
              <LoaderCircle className="size-4 animate-spin" />
              {formatMessage(messages.loadingJson)}
            </p>
          ) : (
            <JsonTreeView value={data.value} onOpenText={setText} />
          )}
        </div>
        <DialogFooter>
          <Button variant="outline" onClick={data.hide}>
            {formatMessage(messages.close)}
          </Button>
          <Button
            disabled={isLoading || data.value === undefined}
            onClick={() => copyText(JSON.stringify(data.value, null, 2), formatMessage(copied))}
          >
            {formatMessage(messages.copyJson)}
          </Button>
        </DialogFooter>
        <TextViewDialog text={text} onClose={() => setText(undefined)} />
      </DialogContent>
    </Dialog>
  )
}
