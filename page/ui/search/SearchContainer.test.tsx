import { act, cleanup, fireEvent, render, screen } from '@testing-library/react'
import { Activity } from 'react'
import { IntlProvider } from 'react-intl'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { stubHostEvents } from '../testHostEvents'
import { SearchContainer } from './SearchContainer'

let tellPage: ReturnType<typeof stubHostEvents>
const onSearch = vi.fn()
const onNavigate = vi.fn()

beforeEach(() => vi.useFakeTimers())
afterEach(() => {
  cleanup()
  vi.useRealTimers()
  vi.resetAllMocks()
})

/** Renders a screen that searches by itself and only needs the term. */
function show() {
  tellPage = stubHostEvents()
  render(
    <IntlProvider locale="en">
      <SearchContainer
        highlightMatches={false}
        onSearch={onSearch}
        onNavigate={onNavigate}
        searchResults={{ count: 2, currentIndex: 1 }}
      >
        <p>needle</p>
      </SearchContainer>
    </IntlProvider>,
  )
}

const choose = (command: string) => act(() => tellPage(command))
const field = () => screen.queryByRole<HTMLInputElement>('textbox')
const press = (key: string) => fireEvent.keyDown(document.activeElement ?? document.body, { key })
const type = (value: string) => fireEvent.change(screen.getByRole('textbox'), { target: { value } })
const pass = (ms: number) => act(() => vi.advanceTimersByTimeAsync(ms))
const takeSearches = () => onSearch.mock.calls.splice(0)

test('a term of two letters or more is searched when the user stops typing', async () => {
  show()
  choose('find-command')
  expect(document.activeElement).toBe(field())
  type('n')
  expect(takeSearches()).toEqual([['', false]])
  type('ne')
  await pass(150)
  type('nee')
  await pass(150)
  expect(takeSearches()).toEqual([])
  await pass(50)
  expect(takeSearches()).toEqual([['nee', false]])

  type('N')
  takeSearches()
  fireEvent.click(screen.getByRole('button', { name: 'Case Sensitive' }))
  await pass(200)
  expect(takeSearches()).toEqual([['N', true]])

  for (const key of ['Enter', 'ArrowDown', 'ArrowUp']) press(key)
  expect(onNavigate.mock.calls.flat()).toEqual(['next', 'next', 'prev'])

  type('Need')
  press('Escape')
  await pass(1000)
  expect(takeSearches()).toEqual([['', false]])
  expect(field()).toBeNull()
})

test('text is only searched once an input method has composed it', async () => {
  show()
  choose('find-command')
  const compose = (value: string) =>
    fireEvent.input(screen.getByRole('textbox'), { target: { value }, isComposing: true })
  compose('leng')
  await pass(1000)
  expect(takeSearches()).toEqual([])
  compose('冷却')
  fireEvent.compositionEnd(screen.getByRole('textbox'))
  await pass(200)
  expect(takeSearches()).toEqual([['冷却', false]])
})

test('a selection becomes the term of the next search', async () => {
  show()
  choose('find-next')
  expect(field()).toBeNull()
  document.getSelection()?.selectAllChildren(screen.getByText('needle'))
  choose('use-selection-find')
  expect(field()).toBeNull()
  choose('find-command')
  expect(field()?.value).toBe('needle')
  await pass(200)
  expect(takeSearches()).toEqual([['needle', false]])
  choose('find-previous')
  choose('find-next')
  expect(onNavigate.mock.calls.flat()).toEqual(['prev', 'next'])
})

test('an open search leaves the focus alone when its chat is shown again', () => {
  tellPage = stubHostEvents()
  const chat = (mode: 'visible' | 'hidden') => (
    <IntlProvider locale="en">
      <button type="button">Chat</button>
      <Activity mode={mode}>
        <SearchContainer highlightMatches={false}>needle</SearchContainer>
      </Activity>
    </IntlProvider>
  )
  const { rerender } = render(chat('visible'))
  choose('find-command')
  expect(document.activeElement).toBe(field())
  rerender(chat('hidden'))
  const button = screen.getByRole('button', { name: 'Chat' })
  button.focus()
  rerender(chat('visible'))
  expect(field()).not.toBeNull()
  expect(document.activeElement).toBe(button)
})
