import { useEffect, useState } from 'react'
import { useAqoStatus } from '../../../core/aqo/useAqoStatus'
import { usePlatformMode } from '../../../core/session/platformMode'
import { createPlatformSearch } from '../search/debouncedSearch'
import { createProjectGroups } from './projectGroups'

/** The Aqo platform's part of the sidebar, kept up to date while the sidebar is open. */
export function useAqoSections(isNavExpanded: boolean) {
  const { mode, config } = usePlatformMode()
  const loggedIn = useAqoStatus()?.loggedIn
  const [groups] = useState(createProjectGroups)
  const [search] = useState(createPlatformSearch)
  const inAqoMode = config !== undefined && mode === 'aqo'
  const isShown = inAqoMode && loggedIn === true

  useEffect(() => {
    if (loggedIn === false) groups.signOut()
    if (loggedIn && isNavExpanded) return groups.follow()
  }, [groups, loggedIn, isNavExpanded])

  useEffect(() => {
    if (isShown) return () => search.setQuery('')
  }, [search, isShown])

  return { isShown, needsSignIn: inAqoMode && loggedIn === false, groups, search }
}

export type AqoSections = ReturnType<typeof useAqoSections>
