import { setTimeout as delay } from 'node:timers/promises'
import { median, watchMainThread, watchStops } from '../mainThread.mjs'
import { launchWithChats, openChat } from './launch.mjs'

const short = 50
const long = 5000
const rounds = 7
const wheelSteps = 40
const keys = 20

/** Longer chats draw only this many messages and leave out the middle. */
const maxDrawn = 220

/** Measures how a chat's length affects opening it from the list, scrolling and typing in it. */
export async function measureChats() {
  const chats = Array.from({ length: rounds + 1 }, (_, round) => [
    [`short-${round}`, short],
    [`long-${round}`, long],
  ])
  const { qem, page } = await launchWithChats(Object.fromEntries(chats.flat()))
  try {
    const worked = await watchMainThread(page)
    const workedAtStop = await watchStops(page)

    async function use([id, messages]) {
      const start = await worked()
      // Halts when the newest messages show, because a long chat then goes on to draw older ones.
      const opened = openChat(page, id, messages, { stops: true })
      const [shown] = await Promise.all([workedAtStop(), opened])
      const opening = shown - start
      const rows = page.locator(`[data-session-id="${id}"] [data-testid=message-container]`)
      while ((await rows.count()) < Math.min(maxDrawn, messages)) await delay(100)
      await delay(1000)

      await page.mouse.move(600, 300)
      const rest = await worked()
      for (let step = 0; step < wheelSteps; step++) {
        await page.mouse.wheel(0, step < wheelSteps / 2 ? -100 : 100)
        await delay(20)
      }
      const scrolled = await worked()
      await page.locator(`[data-session-id="${id}"] [data-testid=chat-input]`).focus()
      for (let key = 0; key < keys; key++) await page.keyboard.press('a')
      return { opening, wheel: scrolled - rest, typing: (await worked()) - scrolled }
    }

    const openings = []
    const wheels = []
    const typings = []
    for (const [round, [few, many]] of chats.entries()) {
      const [one, other] = [await use(few), await use(many)]
      // The first round only warms up the page.
      if (round === 0) continue
      openings.push(other.opening / one.opening)
      wheels.push(other.wheel / one.wheel)
      typings.push(other.typing / one.typing)
    }
    return [
      `A chat of ${long} messages against one of ${short}, medians of ${rounds} rounds:`,
      `  opened from the list, until the newest shows: ${median(openings).toFixed(2)} (aim: 2.5 at most)`,
      `  a step of the wheel: ${median(wheels).toFixed(2)} (aim: 1.5 at most)`,
      `  a key in the text box: ${median(typings).toFixed(2)} (aim: 1.5 at most)`,
    ]
  } finally {
    await qem.quit()
  }
}
