/*
 * Runs the whole model library against a faked fetch, whose answers each test sets by path and
 * changes midway to start the service, finish a download or break the index. The tests follow a
 * download from a missing service to an installed model, its failures and overlapping searches.
 * Two tables at the end check shell quoting and version order directly.
 */
import { cleanup, render, screen, waitFor, within } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { IntlProvider } from 'react-intl'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { compareTyvVersions } from '../../../bridge/versions'
import { localService } from './localService'
import { modelDownloads } from './modelDownloads'
import { tyvPullCommand } from './shellCommands'
import { TyvModelLibrary } from './TyvModelLibrary'

type Answer = (url: URL) => unknown

/** Answers of the local service and the model index, by path. Requests for other paths fail. */
let answers: Record<string, Answer>
const copied = vi.fn(async (_text: string) => {})

const index = (...names: string[]) => ({ models: names.map((name) => ({ name, pull: name })) })

beforeEach(() => {
  // Only the index answers at first, so each test begins without a running service.
  answers = { '/tyv/models': () => index('qwen3', 'embed') }
  // Both stores live outside the components, so unmounting doesn't empty them and one test's
  // downloads would show up in the next.
  localService.set({ version: undefined, installed: new Set() })
  modelDownloads.set({ pulls: new Map() })
  vi.stubGlobal('appConfig', { get: () => undefined })
  vi.stubGlobal('hostBridge', { writeClipboardText: copied })
  vi.stubGlobal('fetch', async (address: string) => {
    const url = new URL(address)
    const answer = answers[url.pathname]
    // Rejects as a browser does when it can't connect, which differs from an HTTP error.
    if (!answer) throw new TypeError('Failed to fetch')
    // An answer may be a promise, which lets a test hold it back, or a finished Response, which
    // lets it send a stream.
    const body = await answer(url)
    return body instanceof Response ? body : Response.json(body)
  })
})
// Testing Library unmounts by itself only where afterEach is a global. A library left over would
// add rows to the next test.
afterEach(cleanup)

/**
 * Calling it again replaces the list of installed models.
 */
function runService(version: string, ...installed: string[]) {
  answers['/api/version'] = () => ({ version })
  answers['/api/tags'] = () => ({ models: installed.map((name) => ({ name })) })
}

const openLibrary = () =>
  render(
    <IntlProvider locale="en">
      <TyvModelLibrary />
    </IntlProvider>,
  )

/**
 * Limits later queries to one row, since every row has buttons with the same names.
 */
async function findRow(name: string) {
  const rows = await screen.findAllByTestId('tyv-model-row')
  const row = rows.find((row) => within(row).queryByRole('heading', { name }))
  if (!row) throw new Error(`${name} is not listed`)
  return within(row)
}

test('a service is found once it runs, and can download models', async () => {
  answers['/tyv/release.json'] = () => ({ version: 'v0.10.0' })
  openLibrary()
  await screen.findByTestId('tyv-install-guide')
  const row = await findRow('embed')
  expect(row.queryByRole('button', { name: 'Download' })).toBeNull()
  await userEvent.click(row.getByRole('button', { name: 'Copy command' }))
  await row.findByRole('button', { name: 'Copied' })
  expect(copied).toHaveBeenLastCalledWith('tyv pull embed')

  runService('0.9.1', 'qwen3')
  await userEvent.click(screen.getByRole('button', { name: 'Check again' }))
  await screen.findByText('Installed · v0.9.1')
  screen.getByText('TYV v0.10.0 is available (running v0.9.1) — upgrade: sudo tyv update')
  expect(screen.queryByTestId('tyv-install-guide')).toBeNull()
  expect((await findRow('qwen3')).getByText('Installed')).toBeTruthy()

  // The stream's constructor calls start at once, so both placeholders are replaced before they
  // are used. The response then stays open until end is called.
  let tell = (_line: string) => {}
  let end = () => {}
  const body = new ReadableStream({
    start(controller) {
      tell = (line) => controller.enqueue(new TextEncoder().encode(line))
      end = () => controller.close()
    },
  })
  answers['/api/pull'] = () => new Response(body)
  await userEvent.click(row.getByRole('button', { name: 'Download' }))
  // With a total of 0 there is no percentage to work out, so the status is shown instead.
  tell('{"status":"getting ready","total":0}\n')
  await row.findByRole('button', { name: 'Downloading getting ready' })
  // 512 of 2048 bytes is 25%.
  tell('{"total":2048,"completed":512}\n')
  const progress = await row.findByRole('button', { name: 'Downloading 25%' })
  expect(progress).toHaveProperty('disabled', true)

  // The service has to list the model before the stream ends, because the row should then read as
  // installed.
  runService('0.9.1', 'qwen3', 'embed')
  end()
  await row.findByText('Installed')
  expect(row.queryByRole('button', { name: /Download/ })).toBeNull()
})

// In order: a plain error, an error that begins with an HTTP status, a stream that stops at 1 of
// 4, and no answer at all.
test.each([
  [{ error: 'the disk is full' }, 'Download failed: the disk is full'],
  [{ error: '500 internal error' }, 'The TYV service returned HTTP 500.'],
  [{ total: 4, completed: 1 }, 'Download failed: the connection was closed'],
  [undefined, 'Cannot reach the local TYV service at http://127.0.0.1:1809. Start it and retry.'],
])('a download that ends with %j shows why it failed and can be retried', async (event, shown) => {
  runService('1.2')
  openLibrary()
  const row = await findRow('embed')
  // The body has no line break at its end, so the last line must be read without one. Without an
  // event the path stays unknown and the request fails.
  if (event) answers['/api/pull'] = () => new Response(JSON.stringify(event))
  await userEvent.click(await row.findByRole('button', { name: 'Download' }))
  expect((await row.findByTestId('tyv-pull-error')).textContent).toBe(shown)

  answers['/api/pull'] = () => new Response('{"status":"done"}')
  await userEvent.click(row.getByRole('button', { name: 'Retry' }))
  await waitFor(() => expect(row.queryByTestId('tyv-pull-error')).toBeNull())
})

test('a slow answer does not replace the results of a later search', async () => {
  // Replaced once the first request, the one without a keyword, arrives. It stays open until the
  // test answers it.
  let answerFirst = (_answer: unknown) => {}
  answers['/tyv/models'] = ({ searchParams }) =>
    searchParams.has('keyword')
      ? index(`found ${searchParams.get('keyword')}`)
      : new Promise((resolve) => {
          answerFirst = resolve
        })
  openLibrary()
  await userEvent.type(screen.getByRole('textbox'), ' qem ')
  await findRow('found qem')
  answerFirst(index('everything'))
  // Gives the late answer time to do harm. Checking at once could pass before it was even handled.
  await new Promise((resolve) => setTimeout(resolve, 20))
  await findRow('found qem')

  // From here on the index can't be reached, and the rows of the previous search must go too.
  delete answers['/tyv/models']
  await userEvent.type(screen.getByRole('textbox'), 's')
  await screen.findByText('Could not reach the model index.')
  expect(screen.queryAllByTestId('tyv-model-row')).toEqual([])
})

// Plain names stay bare, others go in single quotes, where $(id) and line breaks mean nothing to
// the shell. A single quote inside closes the quotes, adds an escaped one and opens them again.
test.each([
  ['quon/qem-coder:8b-q4_K_M', 'tyv pull quon/qem-coder:8b-q4_K_M'],
  ["it's; rm -rf ~", "tyv pull 'it'\\''s; rm -rf ~'"],
  ['$(id)\n', "tyv pull '$(id)\n'"],
  ['', "tyv pull ''"],
])('the model name %j is quoted for the shell', (name, command) => {
  expect(tyvPullCommand(name)).toBe(command)
})

// Parts compare as numbers, so 9 comes before 10. A missing part counts as 0, and a leading "v" is
// ignored.
test.each([
  ['0.9.1', 'v0.10.0', -1],
  ['1.2', '1.2.0', 0],
  ['v2.0-rc1', '1.9', 1],
])('version %s compared with %s', (one, other, order) => {
  expect(compareTyvVersions(one, other)).toBe(order)
})
