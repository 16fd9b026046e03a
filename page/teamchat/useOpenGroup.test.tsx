import { act, renderHook } from '@testing-library/react'
import type { PropsWithChildren } from 'react'
import { MemoryRouter, useNavigate, useSearchParams } from 'react-router'
import { expect, test } from 'vitest'
import { useStore } from '../core/store'
import { colab } from './client/colab'
import { useOpenGroup } from './useOpenGroup'

test('the address opens a group, and is updated when another group opens by itself', () => {
  const wrapper = ({ children }: PropsWithChildren) => (
    <MemoryRouter initialEntries={['/colab?conv=a']}>{children}</MemoryRouter>
  )
  const { result } = renderHook(
    () => {
      const { activeId } = useStore(colab)
      useOpenGroup(activeId)
      const [query] = useSearchParams()
      return { now: [activeId, query.get('conv')], navigate: useNavigate() }
    },
    { wrapper },
  )
  expect(result.current.now).toEqual(['a', 'a'])
  act(() => colab.setActiveId('b'))
  expect(result.current.now).toEqual(['b', 'b'])
  act(() => void result.current.navigate('/colab?conv=c&seq=3'))
  expect(result.current.now).toEqual(['c', 'c'])
  act(() => void result.current.navigate('/colab'))
  expect(result.current.now).toEqual(['c', 'c'])
})
