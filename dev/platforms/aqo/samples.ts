// Data that the platform starts with: deals, and project groups for most of them.

export interface Lead {
  id: string
  title: string
  customer: string
  /**
   * Numbered by the deal's position, so two deals of one customer would get different ids.
   */
  customer_id: string
  stage: string
  contact: string
  phone: string
  need: string
  status: string
}

interface Deal {
  title: string
  customer: string
  need: string
  /**
   * Becomes the owner of the project group and the sender of its sample messages; the owner's uid
   * is derived from this name.
   */
  contact: string
  /**
   * Must be one of the `stages` in followUps.ts or a Chinese name that `inChinese` maps to one.
   * With another value the deal gets order 0 there, as if it stood before 'New'.
   */
  stage: string
  /**
   * May be absent even if the deal has a group, as for 'Route planning'; `sampleTalks` then
   * supplies an empty list.
   */
  messages?: string[]
}

/**
 * The order matters. Positions become the ids `lead-1`, `lead-2` and so on, and `sampleGroups`
 * numbers the `lead_id` of its groups the same way, which fits only while the deals without a
 * group stand at the end. With 14 deals and `withoutGroup` at 2, `group-12` belongs to `lead-12`,
 * while `lead-13` and `lead-14` have no group.
 */
const deals: Deal[] = [
  {
    title: 'Cold-chain sensors',
    customer: 'Northwind Foods',
    need: 'Temperature alarms for 40 trucks',
    contact: 'Ada Brandt',
    stage: 'Delivery',
    messages: [
      'The first trucks are fitted.',
      'Two sensors report no temperature. Who can look at them today?',
      'I can, after lunch.',
    ],
  },
  {
    title: '华东区某项目',
    customer: '华东百货',
    need: '仓储管理系统升级',
    contact: '王敏',
    stage: '方案',
    messages: ['方案已经发到邮箱，请查收。', '收到，明天上午回复。'],
  },
  {
    title: 'Maintenance planning for the dry dock',
    customer: 'Harbour & Sons Shipyard',
    need: 'One plan for 12 teams',
    contact: 'Tom Harbour',
    stage: 'Contract',
    messages: ['The contract is signed.'],
  },
  {
    title: 'Order forecast',
    customer: 'Lindgren Bakery',
    need: 'Fewer loaves left over',
    contact: 'Elsa Lindgren',
    stage: 'Trial',
    messages: [
      'The forecast for Sunday was off by a third.',
      'Sunday was a holiday.',
      'Then it needs the calendar.',
    ],
  },
  {
    title: 'Permit desk',
    customer: 'City of Aldermere',
    need: 'An assistant in four languages',
    contact: 'Priya Nair',
    stage: 'Offer',
    messages: ['They ask for a trial in the town hall.'],
  },
  {
    title: 'Route planning',
    customer: 'Osei Logistics',
    need: 'Shorter routes',
    contact: 'Kwame Osei',
    stage: 'Delivery',
  },
  {
    title: 'Inspection reports from photos that climbing teams take in winter',
    customer: 'Fjord Energy',
    need: 'Reports on the day of the climb',
    contact: 'Ingrid Dahl',
    stage: 'Trial',
    messages: ['The photos of tower 7 are too dark.'],
  },
  {
    title: '预约系统',
    customer: '华东区医院',
    need: '减少排队',
    contact: '李娜',
    stage: '签约',
    messages: ['合同已盖章。'],
  },
  {
    title: 'Spare part search',
    customer: 'Miller Tools',
    need: 'Parts found by photo',
    contact: 'Jo Miller',
    stage: 'Offer',
  },
  {
    title: 'Timetable',
    customer: 'Clearwater School',
    need: 'A plan without gaps',
    contact: 'Sam Reed',
    stage: 'Delivery',
    messages: ['All teachers have access now.'],
  },
  {
    title: 'Script breakdown',
    customer: 'Vega Studios',
    need: 'Lists of props and places',
    contact: 'Lucia Vega',
    stage: 'Trial',
  },
  {
    title: 'Appointment reminders',
    customer: 'Bright Dental',
    need: 'Fewer empty chairs',
    contact: 'Noor Aziz',
    stage: 'Closed',
    messages: ['Thank you all!'],
  },
  {
    title: 'Workshop planning',
    customer: 'Northwind Bikes',
    need: 'Repairs done in two days',
    contact: 'Ada Brandt',
    stage: 'New',
  },
  { title: '车队调度项目', customer: '华东物流', need: '降低油耗', contact: '陈刚', stage: '新建' },
]

/** Number of deals, at the end of the list, that have no project group. */
const withoutGroup = 2

/**
 * Builds new objects on each call and leaves `messages` out of them. The position is padded to
 * four digits in the phone number, so the first lead's number ends in 0001 and the numbers have
 * equal length.
 */
export const sampleLeads = (): Lead[] =>
  deals.map(({ messages, ...deal }, index) => ({
    ...deal,
    id: `lead-${index + 1}`,
    customer_id: `customer-${index + 1}`,
    phone: `1380000${String(index + 1).padStart(4, '0')}`,
    status: 'approved',
  }))

/** The deals that have a project group, with the group's messages. */
export const sampleTalks = () =>
  deals.slice(0, -withoutGroup).map(({ title, contact, messages = [] }) => ({
    title,
    contact,
    messages,
  }))

/** A PDF file with one empty page. */
export const contract = `%PDF-1.4
1 0 obj <</Type /Catalog /Pages 2 0 R>> endobj
2 0 obj <</Type /Pages /Kids [3 0 R] /Count 1>> endobj
3 0 obj <</Type /Page /Parent 2 0 R /MediaBox [0 0 595 842]>> endobj
trailer <</Root 1 0 R>>
%%EOF`

/** Statistics of the whole platform. */
export const figures = {
  ok: 1,
  cut: '2025-03-20 09:00',
  win_label: '24 h',
  uptime_hours: 731,
  kpis: [
    { lab: 'Partners', raw: '1,204', disp: '1,204', unit: '', win: 'total', sub: '+12' },
    { lab: 'Sites', raw: 86, disp: '86', unit: '', win: 'total', sub: '' },
  ],
  reach: [{ lab: 'Cities', v: 41, unit: '', sub: '' }],
  tokens: { val: 12.4, unit: 'B', qem: 9.3, hox: 3.1, pct_qem: 75, pct_hox: 25, req: 480_000 },
  mix: { channel: 60, delivery: 30, platform: 10, new_users: 18 },
}

/**
 * An entry of the catalogue. `price_list` has neither `input` nor `example`, so readers must
 * expect both to be undefined.
 */
interface Skill {
  name: string
  kind: string
  desc: string
  input?: string
  example?: string
}

/** Skills that agents can run on the platform's server. */
export const skills: Skill[] = [
  {
    name: 'quote_draft',
    kind: 'Sales',
    desc: 'Drafts a quotation from a deal and its project group.',
    input: 'The id of the deal',
    example: 'lead-1',
  },
  {
    name: 'site_report',
    kind: 'Delivery',
    desc: 'Sums up what happened at a site in the last seven days.',
    input: 'The name of the site',
  },
  { name: 'price_list', kind: 'Sales', desc: 'Tells the current prices for partners.' },
]

/** Adds generated skills until there are `count`. */
export function fillCatalogue(count: number): void {
  // Changes the exported `skills` array itself, so its importers see the additions. The entries
  // already there count too: with three present, a `count` of 5 adds two, and a `count` of 3 or
  // less adds none.
  while (skills.length < count) {
    const name = `price_check_${skills.length + 1}`
    // The length is read before the push, so it is one lower than the number in the name:
    // `price_check_4` mentions branch 3.
    skills.push({ name, kind: 'Sales', desc: `Compares the prices of branch ${skills.length}.` })
  }
}
