import { existsSync, readdirSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import type { Page } from 'playwright-core'

export const nameOf = (number: number) => `Message ${number}.`
const namePattern = /Message (\d+)\./g
export const numbersIn = (text: string) =>
  [...text.matchAll(namePattern)].map(([, number]) => Number(number))

/** Each place where a message can be, with the numbers found there, as often as they stand there. */
export type Places = Record<'agent' | 'queue' | 'text box' | 'home screen' | 'not sent', number[]>

/** The agent's chats. One that it has forgotten in the middle of a turn may still leave a history. */
export function listChats(sessions: string): string[] {
  if (!existsSync(sessions)) return []
  const names = readdirSync(sessions)
  return names.flatMap((name) => {
    const chat = name.replace(/\.json$/, '')
    return chat !== name && names.includes(`${chat}.jsonl`) ? [chat] : []
  })
}

/** What the agent has written down, in one chat or in all, whatever any window shows. */
export function readAgent(sessions: string, only?: string): number[] {
  return listChats(sessions)
    .filter((chat) => chat === (only ?? chat))
    .flatMap((chat) => readFileSync(join(sessions, `${chat}.jsonl`), 'utf8').split('\n'))
    .filter((line) => line.includes('"user_message_chunk"'))
    .flatMap((line) => numbersIn(JSON.parse(line).update.content.text ?? ''))
}

/** What a window still has of what was sent in it. */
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
      // A chat that can't be opened any more may still have one.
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
