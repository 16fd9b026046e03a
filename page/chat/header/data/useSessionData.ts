/*
 * Holds the state of the data dialog: its kind, value, visibility and loading flag. Each load
 * calls `startRequest` and uses the check it gets back to find out, after the wait, whether a
 * later load or a dismissal has replaced it.
 */
import { useState } from 'react'
import { useIntl } from 'react-intl'
import { createNewest } from '../../../core/createNewest'
import { getErrorMessage } from '../../../core/errors'
import { showErrorToast } from '../../../ui/toasts/showToast'
import { sessionActionsHeaderMessages as messages } from '../messages'
import { type DataKind, readSessionData } from './readSessionData'

const failures = {
  session: messages.jsonFailed,
  modelInteractions: messages.modelInteractionsFailed,
}

/** Loads the data for the dialog. Results of superseded requests are dropped. */
export function useSessionData(sessionId: string) {
  const { formatMessage } = useIntl()
  const [kind, setKind] = useState<DataKind>('session')
  const [isOpen, setIsOpen] = useState(false)
  const [isLoading, setIsLoading] = useState(false)
  const [value, setValue] = useState<unknown>()
  // Created by the state initializer, so later renders share one tracker and can make each other's
  // requests stale.
  const [startRequest] = useState(createNewest)

  async function load(wanted: DataKind) {
    const isNewest = startRequest()
    setKind(wanted)
    // Otherwise the data of the last load would still be there if this one fails.
    setValue(undefined)
    setIsLoading(true)
    setIsOpen(true)
    try {
      const loaded = await readSessionData[wanted](sessionId)
      if (isNewest()) setValue(loaded)
    } catch (error) {
      if (!isNewest()) return
      setIsOpen(false)
      const reason = getErrorMessage(error, 'Unknown error')
      showErrorToast({ msg: formatMessage(failures[wanted], { error: reason }) })
    } finally {
      // A replaced load must leave the flag alone, since it may belong to a newer load by now.
      if (isNewest()) setIsLoading(false)
    }
  }

  return {
    kind,
    isOpen,
    loading: isLoading ? kind : undefined,
    value,
    load,
    /**
     * Closes the dialog without cancelling a request in progress, whose errors are still reported.
     */
    hide: () => setIsOpen(false),
    dismiss() {
      // Starts a request that loads nothing, just to make a running one stale. That one then skips
      // its own reset, so the flag is cleared here.
      startRequest()
      setIsLoading(false)
      setIsOpen(false)
    },
  }
}
