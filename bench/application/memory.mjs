import { launchWithChats, openChat } from './launch.mjs'

const few = 10
const many = 100
const messages = 1000

/** Measures how much memory remains in use after opening many chats in turn. */
export async function measureMemory() {
  const ids = Array.from({ length: many }, (_, number) => `chat-${number}`)
  const { qem, page } = await launchWithChats(Object.fromEntries(ids.map((id) => [id, messages])))
  try {
    const session = await page.context().newCDPSession(page)
    async function openAll(chats) {
      for (const id of chats) await openChat(page, id, messages)
      await session.send('HeapProfiler.collectGarbage')
      return (await session.send('Runtime.getHeapUsage')).usedSize
    }
    const afterFew = await openAll(ids.slice(0, few))
    const afterMany = await openAll(ids.slice(few))
    return [
      `Memory after ${many} chats of ${messages} messages against ${few}, one round:`,
      `  ${(afterMany / afterFew).toFixed(2)} (aim: 1.2 at most)`,
    ]
  } finally {
    await qem.quit()
  }
}
