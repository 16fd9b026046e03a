import type { ChatMessage, MessageContent } from '../../page/core/chat/chatMessage'

const answer = (number: number) => `## Result ${number}

The command shows **three files**, of which \`notes.md\` is [the newest](https://example.com).

- notes.md
- plan.md
- report-${number}.md

\`\`\`ts
export const newest = 'report-${number}.md'
\`\`\`
`

/** A question, a tool call with its result, and the answer. */
const turn = (number: number): [ChatMessage['role'], MessageContent][] => [
  ['user', { type: 'text', text: `What is new in folder ${number}?` }],
  [
    'assistant',
    {
      type: 'toolRequest',
      id: `call-${number}`,
      toolCall: {
        status: 'success',
        value: { name: 'developer__shell', arguments: { command: `ls -t folder-${number}` } },
      },
    },
  ],
  [
    'user',
    {
      type: 'toolResponse',
      id: `call-${number}`,
      toolResult: {
        status: 'success',
        value: { content: [{ type: 'text', text: 'notes.md plan.md' }], isError: false },
      },
    },
  ],
  ['assistant', { type: 'text', text: answer(number) }],
]

export const buildConversation = (turns: number): ChatMessage[] =>
  Array.from({ length: turns }, (_, number) => turn(number))
    .flat()
    .map(([role, item], index) => ({
      id: `message-${index}`,
      role,
      created: index,
      content: [item],
      metadata: { userVisible: true, agentVisible: true },
    }))
