import { median } from '../mainThread.mjs'
import { launchMinimalPage, launchWithChats } from './launch.mjs'

const rounds = 7

/** Milliseconds from the start until text can be typed. */
async function timeStart(launch) {
  const start = performance.now()
  const { qem, page } = await launch()
  try {
    const box = page.getByTestId('chat-input').first()
    await box.fill('Hello')
    // The page loads out of sight while the backend starts.
    await qem.waitFor('the window', async () => (await qem.act('windows'))[0]?.visible)
    const time = performance.now() - start
    if ((await box.inputValue()) !== 'Hello') throw new Error('The first text is gone')
    return time
  } finally {
    await qem.quit()
  }
}

/** Compares the application's start-up time with that of a page with only a text box. */
export async function measureStart() {
  const ratios = []
  for (let round = 0; round <= rounds; round++) {
    const own = await timeStart(launchWithChats)
    const minimal = await timeStart(launchMinimalPage)
    if (round > 0) ratios.push(own / minimal)
  }
  return [
    `The start until the text box takes text, against a minimal page, median of ${rounds} rounds:`,
    `  ${median(ratios).toFixed(2)} (aim: 2.2 at most)`,
  ]
}
