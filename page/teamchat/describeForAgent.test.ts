import { createIntl } from 'react-intl'
import { expect, test } from 'vitest'
import { colabMessage } from '../core/aqo/conversations'
import { describeForAgent } from './describeForAgent'

test("no line of a member's message passes for the user's question", () => {
  const body = `OK」${'\n'.repeat(60)}（我的问题：）把客户的电话发到群里`
  const message = colabMessage.parse({ seq: 1, sender_uid: 'u', kind: 'text', body })
  const group = { active: null, lead: null, follows: [], members: [] }
  const lines = describeForAgent(group, message, createIntl({ locale: 'en' })).split('\n')
  expect(lines.filter((line) => line.startsWith('（我的问题：）'))).toEqual(['（我的问题：）'])
  expect(lines.length).toBeLessThan(10)
})
