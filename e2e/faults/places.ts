import { existsSync, readdirSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import type { Page } from 'playwright-core'

export const nameOf = (number: number) => `Message ${number}.`
const namePattern = /Message (\d+)\./g
export const numbersIn = (text: string) =>
  [...text.matchAll(namePattern)].map(([, number]) => Number(number))

/** Numbers of the messages found in each place, repeated if a message is there more than once. */
export type Places = Record<'agent' | 'queue' | 'text box' | 'home screen' | 'not sent', number[]>

/** Ids of the agent's chats. Histories left over from deleted chats don't count. */
export function listChats(sessions: string): string[] {
  if (!existsSync(sessions)) return []
  const names = readdirSync(sessions)
  return names.flatMap((name) => {
    const chat = name.replace(/\.json$/, '')
    return chat !== name && names.includes(`${chat}.jsonl`) ? [chat] : []
  })
}

/** Numbers of the messages in the agent's history, for one chat or for all. */
export function readAgent(sessions: string, only?: string): number[] {
  return listChats(sessions)
    .filter((chat) => chat === (only ?? chat))
    .flatMap((chat) => readFileSync(join(sessions, `${chat}.jsonl`), 'utf8').split('\n'))
    .filter((line) => line.includes('"user_message_chunk"'))
    .flatMap((line) => numbersIn(JSON.parse(line).update.content.text ?? ''))
}

/** Numbers of the messages that a window still holds, by place. */
export async function readWindow(page: Page) {
  const texts = await page.evaluate(() => {
    const queues = Object.entries(localStorage)
      .filter(([name]) => name.startsWith('qem.chatQueue'))
      .flatMap(([, entry]) => Object.entries<object>(JSON.parse(entry)))
    const describeQueues = (isWanted: (chat: string) => boolean) =>
      JSON.stringify(queues.filter(([chat]) => isWanted(chat)))
    const drafts = Object.entries(localStorage).filter(([name]) =>
      /^qem\.text\..*\.draft\.(?!new$)/.test(name),
    )
    const boxes = document.querySelectorAll<HTMLTextAreaElement>('[data-testid=chat-input]')
    const rows = document.querySelectorAll<HTMLElement>('[data-message-role=user]')
    return {
      queues: describeQueues((chat) => chat !== '__composer__'),
      home: describeQueues((chat) => chat === '__composer__'),
      boxes: [...boxes].map(({ value }) => value).join('\n'),
      // Drafts can remain for chats that no longer open.
      drafts: drafts.map(([, text]) => text).join('\n'),
      notSent: [...rows]
        .map(({ textContent }) => textContent ?? '')
        .filter((text) => text.includes('Not sent'))
        .join('\n'),
    }
  })
  return {
    queue: numbersIn(texts.queues),
    'text box': [...new Set([...numbersIn(texts.boxes), ...numbersIn(texts.drafts)])],
    'home screen': numbersIn(texts.home),
    'not sent': numbersIn(texts.notSent),
  }
}
