import { useEffect, useRef, useState } from 'react'
import type { Source } from '../../../protocol/records/sources'
import { getErrorMessage } from '../../core/errors'
import { getDefaultWorkingDir } from '../../shell/navigation/newChatWorkingDir'
import { listSkillSources } from './skillSources'

export interface InstalledSkills {
  /** Undefined until they are known. While they are loaded again, the old ones stay. */
  skills?: readonly Source[]
  /** Why the last load failed. */
  error?: string
}

/** The skills that the agent has in this window. */
export function useInstalledSkills() {
  const [state, setState] = useState<InstalledSkills>({})
  const newest = useRef<Promise<unknown>>(undefined)

  async function load() {
    const request = listSkillSources(getDefaultWorkingDir())
    newest.current = request
    setState(({ skills }) => ({ skills }))
    try {
      const skills = await request
      if (newest.current === request) setState({ skills })
    } catch (error) {
      if (newest.current === request) setState({ error: getErrorMessage(error) })
    }
  }

  useEffect(() => void load(), [])
  return { ...state, load }
}
