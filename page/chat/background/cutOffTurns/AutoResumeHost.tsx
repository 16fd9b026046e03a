import { useEffect } from 'react'
import { autoResume } from './autoResume'

/** Resumes turns that were cut off by a lost connection. */
export function AutoResumeHost() {
  useEffect(() => {
    autoResume.start()
  }, [])
  return null
}
