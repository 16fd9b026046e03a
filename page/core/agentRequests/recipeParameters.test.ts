/*
 * Checks how recipe forms are queued, prefilled, answered and restored. Each test opens its own
 * page, a fresh copy of the module with its own `appConfig`, and sends requests through `ask`. The
 * list of pending forms shows the effect, and a subscriber shows how often the list changed.
 */
import { beforeEach, expect, test, vi } from 'vitest'

/** Loads the module as in a window opened with these recipe parameters. */
async function openPage(recipeParameters?: Record<string, string>) {
  // The scope lives in a module variable and can be activated only once. Without the reset, a
  // later test would get the used scope of an earlier one.
  vi.resetModules()
  vi.stubGlobal('appConfig', { get: () => recipeParameters })
  const broker = await import('./recipeParameters')
  const ask = (parameterScopeId?: string, sessionId = 's', signal?: AbortSignal) =>
    broker.handleRecipeParametersRequest(
      {
        sessionId,
        parameterScopeId,
        parameters: [
          { key: 'city', input_type: 'string', requirement: 'required', description: '' },
          { key: 'photo', input_type: 'file', requirement: 'optional', description: '' },
        ],
      },
      signal,
    )
  const shown = () =>
    broker.getPendingRecipeParameterRequests().map(({ initialValues }) => initialValues)
  const ids = () => broker.getPendingRecipeParameterRequests().map(({ id }) => id)
  return { ...broker, ask, shown, ids }
}

const configured = { city: 'Ulm', photo: '/tmp/a.png' }
beforeEach(() => vi.unstubAllGlobals())

test('configured values prefill only the form of their own scope, and never a file', async () => {
  const page = await openPage(configured)
  const scope = page.beginRecipeParameterScope()
  // The scope is already active, and a window has only one.
  expect(page.beginRecipeParameterScope()).toBeUndefined()
  // The five requests have, in order, no scope, an unknown scope, the right scope, the right scope
  // again, and the right scope from another session. The third binds the scope to session `s`, so
  // the fourth is prefilled too but the fifth isn't. `photo` is left out everywhere because it is
  // a file.
  page.ask(undefined)
  page.ask('another scope')
  const answer = page.ask(scope?.id)
  page.ask(scope?.id)
  page.ask(scope?.id, 'another session')
  expect(page.shown()).toEqual([{}, {}, { city: 'Ulm' }, { city: 'Ulm' }, {}])

  const onChange = vi.fn()
  page.subscribeRecipeParameterRequests(onChange)
  expect(page.submitRecipeParameters(page.ids()[2] ?? '', { city: 'Bonn' })).toBe(true)
  expect(await answer).toEqual({ action: 'submit', values: { city: 'Bonn' } })
  // Submitting one prefilled form uses up the scope, so the other prefilled form loses its values
  // as well. Subscribers hear of both changes in a single call.
  expect(page.shown()).toEqual([{}, {}, {}, {}])
  expect(onChange).toHaveBeenCalledOnce()
  page.ask(scope?.id)
  expect(page.shown()).toEqual([{}, {}, {}, {}, {}])
})

test('configured values are removed when the session creation has ended', async () => {
  const page = await openPage(configured)
  const scope = page.beginRecipeParameterScope()
  page.ask(scope?.id)
  scope?.finish()
  expect(page.shown()).toEqual([{}])
  const list = page.getPendingRecipeParameterRequests()
  scope?.finish()
  // Finishing again changes nothing, so even the array is the same object.
  expect(page.getPendingRecipeParameterRequests()).toBe(list)
})

test.each([undefined, {}])('a window with the values %j has no scope', async (values) => {
  const page = await openPage(values)
  expect(page.beginRecipeParameterScope()).toBeUndefined()
})

test('a request is answered once; an unknown one changes nothing', async () => {
  const page = await openPage()
  const answer = page.ask()
  const [id = ''] = page.ids()
  const onChange = vi.fn()
  const unsubscribe = page.subscribeRecipeParameterRequests(onChange)
  page.cancelRecipeParameterRequest('unknown')
  expect(onChange).not.toHaveBeenCalled()
  page.cancelRecipeParameterRequest(id)
  expect(await answer).toEqual({ action: 'cancel' })
  expect(page.submitRecipeParameters(id, {})).toBe(false)
  // The cancellation is the one change. Neither the unknown id nor the late submission notifies
  // subscribers.
  expect(onChange).toHaveBeenCalledOnce()
  unsubscribe()
  page.ask()
  expect(onChange).toHaveBeenCalledOnce()
})

test('a form disappears when its connection is lost, and the next one restores the typed values', async () => {
  const page = await openPage(configured)
  const scope = page.beginRecipeParameterScope()
  const connection = new AbortController()
  page.ask(scope?.id, 'one', connection.signal)
  const [id = ''] = page.ids()
  // Includes a file, which configured values may not prefill but the user has chosen here.
  const typed = { city: 'Bonn', photo: '/home/me/b.png' }
  page.noteTypedRecipeParameters(id, typed)
  connection.abort(new Error('ACP connection closed'))
  expect(page.submitRecipeParameters(id, {})).toBe(false)
  expect(page.shown()).toEqual([])
  // The new request comes from another session but has the same scope and parameters. What the
  // user typed must survive that change, including the file.
  page.ask(scope?.id, 'two')
  expect(page.getPendingRecipeParameterRequests()[0]?.typedValues).toEqual(typed)
})
