import { useCallback, useEffect, useRef, useState } from 'react'
import { useIntl } from 'react-intl'
import type { MemoryList, OkOrError } from '../../../../bridge/records/files'
import { getErrorMessage } from '../../../core/errors'
import { usePlatformMode } from '../../../core/session/platformMode'
import { getNewChatWorkingDir } from '../../../shell/navigation/newChatWorkingDir'
import { memoryPanelMessages as messages } from './messages'

/** The folder whose memory new chats get; none on a Hox site, and undefined until it is known. */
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

/** What the agent remembers, and the way to change it. */
export function useMemory() {
  const { formatMessage } = useIntl()
  const { isHox, workingDir } = useWorkingDir()
  /** Absent until it has been read once. */
  const [list, setList] = useState<MemoryList>()
  const [error, setError] = useState<string>()
  const newest = useRef(0)
  const isBusy = useRef(false)

  const load = useCallback(async () => {
    if (workingDir === undefined) return
    const reading = ++newest.current
    try {
      const answer = await hostBridge.memoryList(workingDir || undefined)
      if (reading === newest.current) setList(answer)
    } catch (failure) {
      if (reading === newest.current) setError(getErrorMessage(failure))
    }
  }, [workingDir])
  useEffect(() => {
    setError(undefined)
    void load()
  }, [load])

  /** Answers whether the change was made; a failure shows. One change is made at a time. */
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
