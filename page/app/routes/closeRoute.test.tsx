import { act, cleanup, render, screen } from '@testing-library/react'
import { HashRouter, type NavigateOptions, Route, Routes, useNavigate } from 'react-router'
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

test.each<[string, 'home' | 'back', NavigateOptions | undefined]>([
  ['a link of the window', 'back', {}],
  ['the host', 'home', { state: { fromExternal: true } }],
  ['a new window', 'home', undefined],
])('a screen opened by %s closes by going %s', (_opener, target, options) => {
  const back = vi.spyOn(window.history, 'go').mockReturnValue()
  window.history.replaceState(null, '', options ? '#/chat' : '#/about')
  render(
    <HashRouter>
      <Pages />
    </HashRouter>,
  )
  if (options) act(() => void navigate('/about', options))
  act(() => screen.getByRole('button').click())
  expect(back).toHaveBeenCalledTimes(target === 'back' ? 1 : 0)
  expect(window.location.hash).toBe(target === 'home' ? '#/home' : '#/about')
})
