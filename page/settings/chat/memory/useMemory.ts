import { useCallback, useEffect, useRef, useState } from 'react'
import { useIntl } from 'react-intl'
import type { MemoryList, OkOrError } from '../../../../bridge/records/files'
import { createNewest } from '../../../core/createNewest'
import { getErrorMessage } from '../../../core/errors'
import { usePlatformMode } from '../../../core/session/platformMode'
import { getNewChatWorkingDir } from '../../../shell/navigation/newChatWorkingDir'
import { memoryPanelMessages as messages } from './messages'

/** Folder whose memory new chats get. Empty on a Hox site, undefined until known. */
function useWorkingDir() {
  const { mode, config } = usePlatformMode()
  const [workingDir, setWorkingDir] = useState<string>()
  useEffect(() => {
    if (!config) return
    let isCurrent = true
    const dir = mode === 'hox' ? Promise.resolve('') : getNewChatWorkingDir()
    void dir.then((known) => isCurrent && setWorkingDir(known))
    return () => {
      isCurrent = false
    }
  }, [mode, config])
  return { isHox: mode === 'hox', workingDir }
}

const isGone = ({ error }: OkOrError) => error === 'not-found'

/** Loads and changes what the agent remembers. */
export function useMemory() {
  const { formatMessage } = useIntl()
  const { isHox, workingDir } = useWorkingDir()
  /** Undefined until the first load. */
  const [list, setList] = useState<MemoryList>()
  const [error, setError] = useState<string>()
  const [startLoad] = useState(createNewest)
  const isBusy = useRef(false)

  const load = useCallback(async () => {
    if (workingDir === undefined) return
    const isNewest = startLoad()
    try {
      const answer = await hostBridge.memoryList(workingDir || undefined)
      if (isNewest()) setList(answer)
    } catch (failure) {
      if (isNewest()) setError(getErrorMessage(failure))
    }
  }, [workingDir, startLoad])
  useEffect(() => {
    setError(undefined)
    void load()
  }, [load])

  /**
   * Makes a change and reloads the list; ignored while another change runs. Returns whether it
   * succeeded; a failure sets `error`.
   */
  async function change(make: () => Promise<OkOrError>): Promise<boolean> {
    if (isBusy.current) return false
    isBusy.current = true
    setError(undefined)
    const answer = await make().catch((failure) => ({ ok: false, error: getErrorMessage(failure) }))
    if (answer.ok || isGone(answer)) await load()
    if (!answer.ok) {
      const detail = isGone(answer) ? 'it was changed or removed meanwhile' : answer.error
      setError(formatMessage(messages.saveFailed, { detail: detail || 'unknown' }))
    }
    isBusy.current = false
    return answer.ok
  }

  return { list, error, isHox, workingDir: workingDir ?? '', change }
}
