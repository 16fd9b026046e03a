import { act, render } from '@testing-library/react'
import { useRef } from 'react'
import { expect, test, vi } from 'vitest'
import { useNearView } from './useNearView'

function Card() {
  const ref = useRef<HTMLDivElement>(null)
  return <div ref={ref}>{useNearView(ref) ? 'shown' : 'left out'}</div>
}

test('of several changes that arrive at once, the last one counts', () => {
  let tell = (_entries: { isIntersecting: boolean }[]) => {}
  vi.stubGlobal(
    'IntersectionObserver',
    class {
      constructor(listener: typeof tell) {
        tell = listener
      }
      observe() {}
      disconnect() {}
    },
  )
  const { container } = render(<Card />)
  act(() => tell([{ isIntersecting: true }, { isIntersecting: false }]))
  expect(container.textContent).toBe('left out')
  act(() => tell([{ isIntersecting: false }, { isIntersecting: true }]))
  expect(container.textContent).toBe('shown')
})
