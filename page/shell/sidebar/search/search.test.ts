import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { buildAqoCrmUrl } from '../../../core/aqo/crmUrl'
import type { ColabLead } from '../../../core/aqo/leads'
import { createPlatformSearch } from './debouncedSearch'
import { findMatches } from './findMatches'
import { expandSearchTerms, matchKeywordScore, splitAtMatches } from './searchTerms'

test.each([
  ['华东 项目', ['华', '东', '项', '目']],
  ['a，b、a + c', ['a', 'b', 'c']],
  ['仓储管理系统', ['仓储管理系统']],
  ['1 2 3 4 5 6 7 8 9', ['1', '2', '3', '4', '5', '6', '7', '8']],
  ['，、+\u3000', []],
])('the query "%s" has the terms %j', (query, terms) => {
  expect(expandSearchTerms(query)).toEqual(terms)
})

test.each([
  ['华东区某项目', '华东 项目', 2],
  ['华北东区项目', '华东 项目', 1],
  ['华南项目', '华东 项目', 0],
  ['Order FORECAST', 'forecast order', 2],
  ['İş planı: Isı', 'iş ısı', 2],
  ['ＡＰＩ Cafe\u0301', 'api café', 2],
  ['', 'a', 0],
  ['a', '+', 0],
])('the text "%s" matches "%s" with the score %i', (text, query, score) => {
  expect(matchKeywordScore(text, query)).toBe(score)
})

test.each([
  ['A plan (old PLAN)', 'plan', ['A ', 'plan', ' (old ', 'PLAN', ')']],
  ['C++ (draft)', '(draft', ['C++ ', '(draft', ')']],
  ['华北东区', '华东', ['', '华', '北', '东', '区']],
  ['Nothing', ' ', ['Nothing']],
])('in "%s" the search for "%s" marks every second piece', (text, query, pieces) => {
  expect(splitAtMatches(text, query)).toEqual(pieces)
})

const lead = (id: string, change: Partial<ColabLead> = {}): ColabLead => ({
  id,
  title: '',
  customer: '',
  customer_id: '',
  stage: '',
  contact: '',
  phone: '',
  need: '',
  status: '',
  ...change,
})

test('a search lists deals without a group, best matches first', () => {
  const group = {
    id: 'g',
    name: 'Another name',
    lead_id: 'l1',
    customer: '',
    unread: 0,
    pinned: false,
    systemPinned: false,
    stageLabel: '',
  }
  const leads = [
    lead('l1', { title: '华东项目' }),
    lead('l2', { title: '华北东区项目' }),
    lead('l3', { need: '华东的项目' }),
    lead('l3', { title: '华东项目 again' }),
    lead(' ', { title: '华东项目' }),
    lead('l4', { title: 'Unrelated' }),
  ]
  const searched = { sessions: [], groups: [group], leads }
  const found = findMatches({ ...searched, query: '华东 项目' })
  expect(found.leads.map(({ id, need }) => [id, need])).toEqual([
    ['l3', '华东的项目'],
    ['l2', ''],
  ])
  expect(found).toMatchObject({ groups: [], count: 2 })
  expect(findMatches({ ...searched, query: '+' })).toMatchObject({ groups: [group], leads: [] })
})

test('opening a deal passes on its customer, if it has one', () => {
  expect(buildAqoCrmUrl(lead('a/b', { customer_id: 'c d' }))).toMatch(
    /\/partner\/crm\?id=c%20d&lead=a%2Fb$/,
  )
  expect(buildAqoCrmUrl(lead('a', { customer_id: ' ' }))).toMatch(/\/partner\/crm\?lead=a$/)
})

const call = vi.fn()

beforeEach(() => {
  vi.useFakeTimers()
  vi.stubGlobal('hostBridge', { aqoSessionApiCall: call })
})
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

test('the platform is asked once typing has paused, and stale answers are dropped', async () => {
  call.mockImplementation(async (tool: string, { q }: { q: string }) => {
    // The first request gets the slowest answer.
    await new Promise((resolve) => setTimeout(resolve, q === 'pla' ? 900 : 10))
    const data = tool === 'im_search' ? { hits: [] } : { leads: [{ id: q }] }
    return { status: 200, body: JSON.stringify({ ok: true, data }) }
  })
  const search = createPlatformSearch()
  search.setQuery('pl')
  search.setQuery('pla')
  await vi.advanceTimersByTimeAsync(400)
  search.setQuery('plan ')
  expect(search.leads.get().running).toBe(true)
  await vi.advanceTimersByTimeAsync(2000)
  expect(call.mock.calls.map(([tool, { q }]) => `${tool} ${q}`)).toEqual([
    'list_my_leads pla',
    'im_search pla',
    'list_my_leads plan',
    'im_search plan',
  ])
  expect(search.leads.get()).toMatchObject({ items: [{ id: 'plan' }], running: false })
  search.setQuery('、')
  expect(search.leads.get()).toEqual({ items: [], running: false })
})
