import { beforeEach, expect, test, vi } from 'vitest'
import { stubLocks } from '../testLocks'
import { createDraftStorage } from './draftStorage'

let locks: ReturnType<typeof stubLocks>
beforeEach(() => {
  localStorage.clear()
  sessionStorage.clear()
  locks = stubLocks()
})

const open = (id: string) => createDraftStorage(id)
const close = (id: string) => locks.free(`qem.window.${id}`)
async function takeLeft(texts: ReturnType<typeof open>, key = 'draft.a') {
  const left: string[] = []
  await texts.takeLeft(key, (text) => left.push(text))
  return left
}

test('the first window that asks gets the texts of closed windows, but none of open ones', async () => {
  const [first, second, third] = ['1', '2', '3'].map(open)
  first?.write('draft.a', 'One')
  second?.write('draft.a', 'Two')
  second?.write('draft.b', 'Else')
  if (!third) return
  expect(await takeLeft(third)).toEqual([])
  close('2')
  close('1')
  expect(await takeLeft(third)).toEqual(['One', 'Two'])
  expect(await takeLeft(open('4'))).toEqual([])
  expect(await takeLeft(third, 'draft.b')).toEqual(['Else'])
})

test('a window takes over a text together with its attachments', async () => {
  const closed = open('1')
  closed.write('draft.a', 'Look')
  closed.write('attachments.a', 'Picture')
  close('1')
  const next = open('2')
  const left = await Promise.all([takeLeft(next), takeLeft(next, 'attachments.a')])
  expect(left).toEqual([['Look'], ['Picture']])
})

test('a reloaded window keeps its texts until it gives them up', async () => {
  open('1').write('draft.a', 'One')
  close('1')
  const reloaded = open('1')
  expect([reloaded.read('draft.a'), await takeLeft(reloaded)]).toEqual(['One', []])
  reloaded.giveUp()
  await vi.waitFor(async () => expect(await takeLeft(open('2'))).toEqual(['One']))
})

test('a text that is too long for the storage outlives only a reload, and old texts make room', async () => {
  const million = 'x'.repeat(1_000_000)
  for (const id of ['1', '2']) {
    open(id).write('draft.a', million)
    close(id)
  }
  const window = open('3')
  await vi.waitFor(() => expect(localStorage).toHaveLength(1))
  window.write('draft.a', million + million + million)
  expect(window.read('draft.a')).toHaveLength(3_000_000)
  close('3')
  expect((await takeLeft(open('4'))).map(({ length }) => length)).toEqual([1_000_000])
})

test('a deleted text is gone from every window', async () => {
  open('1').write('draft.a', 'One')
  close('1')
  const window = open('2')
  window.write('draft.a', 'Two')
  window.remove('draft.a')
  expect([window.read('draft.a'), await takeLeft(window)]).toEqual([null, []])
})
