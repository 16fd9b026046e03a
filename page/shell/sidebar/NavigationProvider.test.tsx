import { act, cleanup, renderHook } from '@testing-library/react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { stubHostEvents } from '../../ui/testHostEvents'
import { NavigationProvider, useNavigationContext } from './NavigationProvider'

let tellPage: ReturnType<typeof stubHostEvents>
beforeEach(() => {
  tellPage = stubHostEvents()
})

afterEach(() => {
  cleanup()
  localStorage.clear()
  vi.unstubAllGlobals()
})

const resize = (width: number) =>
  act(() => {
    window.innerWidth = width
    window.dispatchEvent(new Event('resize'))
  })

function openWindow(width: number) {
  window.innerWidth = width
  return renderHook(useNavigationContext, { wrapper: NavigationProvider }).result
}

test('the sidebar remembers its width and state, and limits its width', () => {
  localStorage.setItem('navigation_width', '500')
  localStorage.setItem('navigation_expanded', '0')
  const first = openWindow(1000)
  expect(first.current).toMatchObject({ isNavExpanded: true, navWidth: 240 })
  act(() => first.current.setNavWidth(90))
  act(() => tellPage('toggle-navigation'))
  cleanup()
  expect(openWindow(1000).current).toMatchObject({ isNavExpanded: false, navWidth: 160 })
})

test('the sidebar can still be resized when the storage is full', () => {
  vi.spyOn(console, 'warn').mockReturnValue()
  const setItem = () => {
    throw new DOMException('Full', 'QuotaExceededError')
  }
  vi.stubGlobal('localStorage', { getItem: () => null, setItem, clear() {} })
  const navigation = openWindow(1000)
  act(() => navigation.current.setNavWidth(300))
  expect(navigation.current.navWidth).toBe(300)
})

test('narrowing the window closes the sidebar once, and widening never opens it', () => {
  const navigation = openWindow(650)
  expect(navigation.current.isNavExpanded).toBe(false)
  resize(900)
  expect(navigation.current.isNavExpanded).toBe(false)
  act(() => navigation.current.setIsNavExpanded(true))
  resize(680)
  expect(navigation.current.isNavExpanded).toBe(false)
  act(() => navigation.current.setIsNavExpanded(true))
  resize(650)
  expect(navigation.current.isNavExpanded).toBe(true)
})
