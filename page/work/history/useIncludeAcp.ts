import { useState } from 'react'
import { remember } from '../../ui/remember'

const storageKey = 'sessions_include_acp'

/** Whether the sessions of outside clients are listed too; kept for later visits. */
export function useIncludeAcp(): [boolean, (includeAcp: boolean) => void] {
  const [includeAcp, setIncludeAcp] = useState(() => localStorage.getItem(storageKey) === 'true')
  return [
    includeAcp,
    (value) => {
      remember(storageKey, String(value))
      setIncludeAcp(value)
    },
  ]
}
