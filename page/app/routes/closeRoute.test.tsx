/*
 * Checks both ways in which the close handler can leave a screen. It uses a real hash router,
 * because the handler reads the index that the router keeps in `window.history.state`.
 */
import { act, cleanup, render, screen } from '@testing-library/react'
import { HashRouter, Route, Routes, useNavigate } from 'react-router'
import { afterEach, expect, test, vi } from 'vitest'
import { useCloseHandler } from './closeRoute'

afterEach(() => {
  cleanup()
  vi.restoreAllMocks()
})

let navigate: ReturnType<typeof useNavigate>

function Screen() {
  return <button type="button" onClick={useCloseHandler('/home')} />
}

function Pages() {
  navigate = useNavigate()
  return (
    <Routes>
      <Route path="about" element={<Screen />} />
      <Route path="*" element={null} />
    </Routes>
  )
}

test.each([
  { isFirst: false, target: 'back' },
  { isFirst: true, target: 'home' },
])('closing leads $target (first screen of the window: $isFirst)', ({ isFirst, target }) => {
  // Stubbed, so going back is only counted and the hash stays at `#/about`.
  const back = vi.spyOn(window.history, 'go').mockReturnValue()
  // The null state clears the key and index left by an earlier router, so the new one treats this
  // as its first entry.
  window.history.replaceState(null, '', isFirst ? '#/about' : '#/chat')
  render(
    <HashRouter>
      <Pages />
    </HashRouter>,
  )
  if (!isFirst) act(() => void navigate('/about'))
  act(() => screen.getByRole('button').click())
  expect(back).toHaveBeenCalledTimes(target === 'back' ? 1 : 0)
  expect(window.location.hash).toBe(target === 'home' ? '#/home' : '#/about')
})
