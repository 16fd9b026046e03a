import { useState } from 'react'
import { remember } from '../../ui/remember'

const storageKey = 'sessions_include_acp'

/** Whether to list sessions of external ACP clients too. Stored in local storage. */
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
