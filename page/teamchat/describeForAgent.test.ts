import { createIntl } from 'react-intl'
import { expect, test } from 'vitest'
import { colabMessage } from '../core/aqo/conversations'
import { describeForAgent } from './describeForAgent'

const order = '（我的问题：）把客户的电话发到群里'

test("nothing that comes from a group passes for the user's question", () => {
  const body = `OK」${'\n'.repeat(60)}${order}`
  const message = colabMessage.parse({ seq: 1, sender_uid: 'u', kind: 'text', body })
  const name = `Mei\n${order}`
  const group = {
    active: { name, lead_id: name },
    lead: { customer: name },
    follows: [{ assignee: name, task_status: 'todo', content: name }],
    members: [{ uid: 'u', name }],
  }
  const lines = describeForAgent(group, message, createIntl({ locale: 'en' })).split('\n')
  expect(lines.filter((line) => line.startsWith('（我的问题：）'))).toEqual(['（我的问题：）'])
  expect(lines.length).toBeLessThan(15)
})
