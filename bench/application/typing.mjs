import { median, watchMainThread } from '../mainThread.mjs'
import { launchMinimalPage, launchWithChats } from './launch.mjs'

const draft = 'A sentence of the draft. '.repeat(4000)
const keys = 30
const rounds = 7

/** Compares the cost of a keystroke in a long draft with that in a bare text area. */
export async function measureTyping() {
  const windows = [await launchWithChats(), await launchMinimalPage()]
  try {
    const boxes = []
    for (const { page } of windows) {
      const box = page.getByTestId('chat-input').first()
      await box.fill(draft)
      boxes.push({ page, box, worked: await watchMainThread(page) })
    }
    // Same width and font, so that the text wraps alike in both.
    const look = await boxes[0].box.evaluate((box) => {
      const { width, height, font } = getComputedStyle(box)
      return { width, height, font }
    })
    await boxes[1].box.evaluate((box, look) => Object.assign(box.style, look), look)

    async function type({ page, box, worked }) {
      const start = await worked()
      for (let key = 0; key < keys; key++) await page.keyboard.press('a')
      const cost = (await worked()) - start
      if (!(await box.inputValue()).endsWith('a'.repeat(keys)))
        throw new Error('Letters are missing')
      return cost
    }
    const ratios = []
    for (let round = 0; round <= rounds; round++) {
      const [own, bare] = [await type(boxes[0]), await type(boxes[1])]
      if (round > 0) ratios.push(own / bare)
    }
    return [
      `A key in a draft of 100 KB against a bare text area, median of ${rounds} rounds:`,
      `  ${median(ratios).toFixed(2)} (aim: 1.3 at most)`,
    ]
  } finally {
    for (const { qem } of windows) await qem.quit()
  }
}
