import { createContext, type ReactNode, useContext, useEffect, useMemo, useState } from 'react'
import { useHostEvent } from '../../core/hooks/useHostEvent'
import { remember } from '../../ui/remember'
import {
  limitSidebarWidth,
  maxSidebarWidth,
  minSidebarWidth,
  narrowWindow,
  usualSidebarWidth,
} from './sidebarWidth'

interface NavigationContextValue {
  isNavExpanded: boolean
  setIsNavExpanded: (expanded: boolean) => void
  navWidth: number
  /** Limits the width to the sidebar's allowed range. */
  setNavWidth: (width: number) => void
}

const NavigationContext = createContext<NavigationContextValue | undefined>(undefined)

const stored = { expanded: 'navigation_expanded', width: 'navigation_width' }

const startsExpanded = () =>
  localStorage.getItem(stored.expanded) !== 'false' && window.innerWidth >= narrowWindow

function readWidth() {
  const text = localStorage.getItem(stored.width) ?? ''
  const width = /^\d+$/.test(text) ? Number(text) : 0
  return width >= minSidebarWidth && width <= maxSidebarWidth ? width : usualSidebarWidth
}

/** Holds the sidebar's width and whether it is open, and remembers both across restarts. */
export function NavigationProvider({ children }: { children: ReactNode }) {
  const [isNavExpanded, setIsNavExpanded] = useState(startsExpanded)
  const [navWidth, setWidth] = useState(readWidth)

  useEffect(() => remember(stored.expanded, String(isNavExpanded)), [isNavExpanded])
  useEffect(() => remember(stored.width, String(navWidth)), [navWidth])

  useHostEvent('toggle-navigation', () => setIsNavExpanded((expanded) => !expanded))

  useEffect(() => {
    let width = window.innerWidth
    function onResize() {
      const wasWide = width >= narrowWindow
      width = window.innerWidth
      if (wasWide && width < narrowWindow) setIsNavExpanded(false)
    }
    window.addEventListener('resize', onResize)
    return () => window.removeEventListener('resize', onResize)
  }, [])

  const value = useMemo(
    () => ({
      isNavExpanded,
      setIsNavExpanded,
      navWidth,
      setNavWidth: (width: number) => setWidth(limitSidebarWidth(width)),
    }),
    [isNavExpanded, navWidth],
  )
  return <NavigationContext value={value}>{children}</NavigationContext>
}

/** Undefined in windows without a sidebar. */
export const useOptionalNavigationContext = () => useContext(NavigationContext)

export function useNavigationContext(): NavigationContextValue {
  const value = useOptionalNavigationContext()
  if (!value) throw new Error('useNavigationContext must be used within NavigationProvider')
  return value
}
