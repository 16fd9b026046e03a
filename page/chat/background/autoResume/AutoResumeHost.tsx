import { useEffect } from 'react'
import { autoResume } from './autoResume'

/** Resumes the turns that a lost connection has cut off. */
export function AutoResumeHost() {
  useEffect(() => {
    autoResume.start()
  }, [])
  return null
}
