import { useRef, useState } from 'react'
import { useIntl } from 'react-intl'
import { getErrorMessage } from '../../../core/errors'
import { showErrorToast } from '../../../ui/toasts/showToast'
import { sessionActionsHeaderMessages as messages } from '../messages'
import { type DataKind, readData } from './sessionData'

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
  const newest = useRef(0)

  async function load(wanted: DataKind) {
    const request = ++newest.current
    setKind(wanted)
    setValue(undefined)
    setIsLoading(true)
    setIsOpen(true)
    try {
      const loaded = await readData[wanted](sessionId)
      if (request === newest.current) setValue(loaded)
    } catch (error) {
      if (request !== newest.current) return
      setIsOpen(false)
      const reason = getErrorMessage(error, 'Unknown error')
      showErrorToast({ msg: formatMessage(failures[wanted], { error: reason }) })
    } finally {
      if (request === newest.current) setIsLoading(false)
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
      newest.current += 1
      setIsLoading(false)
      setIsOpen(false)
    },
  }
}
