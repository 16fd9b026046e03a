import { RequestError } from '@agentclientprotocol/sdk/unstable'
import { act, cleanup, render, screen } from '@testing-library/react'
import { IntlProvider } from 'react-intl'
import { MemoryRouter, useLocation } from 'react-router'
import { afterEach, expect, test, vi } from 'vitest'
import { AppEvents, onAppEvent } from '../../core/appEvents'
import { createTestBackend, stubBridge } from '../../core/testBackend'
import type { AskAgent } from '../../ui/toasts/askAgent'
import { Toasts } from '../../ui/toasts/Toasts'
import { useUnsavedQuestion } from '../../ui/useUnsavedQuestion'
import { useAskAgent } from './useAskAgent'

const backend = createTestBackend()
vi.mock('../../core/acp/socketStream', () => ({ openSocketStream: () => backend.stream }))

let ask: AskAgent
let place: ReturnType<typeof useLocation>

function Window({ hasUnsavedText }: { hasUnsavedText: boolean }) {
  ask = useAskAgent()
  place = useLocation()
  const { question } = useUnsavedQuestion(
    () => hasUnsavedText,
    () => {},
  )
  return (
    <>
      <Toasts askAgent={ask} />
      {question}
    </>
  )
}

function openWindow({ hasUnsavedText = false } = {}) {
  stubBridge()
  vi.stubGlobal('appConfig', { get: (key: string) => (key === 'QEM_WORKING_DIR' ? '/own' : '') })
  backend.answers['session/new'] = () => ({ sessionId: 'help' })
  render(
    <IntlProvider locale="en">
      <MemoryRouter>
        <Window hasUnsavedText={hasUnsavedText} />
      </MemoryRouter>
    </IntlProvider>,
  )
}
afterEach(cleanup)

test('a question from a toast starts a new chat, and a failure to do so is shown', async () => {
  openWindow()
  const first = vi.fn()
  const stop = onAppEvent(AppEvents.ADD_ACTIVE_SESSION, first)
  await act(() => ask('Explain this'))
  expect(backend.paramsOf('session/new')).toMatchObject([{ cwd: '/own' }])
  expect(place.search).toBe('?resumeSessionId=help')
  expect(first).toHaveBeenCalledWith(
    expect.objectContaining({ initialMessage: { msg: 'Explain this', images: [] } }),
  )
  stop()

  vi.spyOn(console, 'error').mockReturnValue()
  backend.answers['session/new'] = () => {
    throw new RequestError(-32603, 'Internal error', 'The disk is full')
  }
  await act(() => ask('Explain this too'))
  expect(await screen.findByText("Couldn't start chat")).toBeTruthy()
  expect(screen.getByText('The disk is full')).toBeTruthy()
})

test('a question from a toast discards no unsaved text unasked', async () => {
  openWindow({ hasUnsavedText: true })
  await act(() => ask('Explain this'))
  expect(place.search).toBe('')
  act(() => screen.getByRole('button', { name: 'Yes' }).click())
  expect(place.search).toBe('?resumeSessionId=help')
})
