import type { DoubleClicker } from './doubleClicker'
import type { View } from './lookAround'

/** Buttons that end the window under test. */
const ending = /restart|quit/i

/** The same dialog can be reached from several screens, the same tab from several tabs. */
function keyOf({ depth, screen, title }: View, name: string): string {
  if (name.startsWith('tab')) return `${screen} ${name}`
  if (!name.startsWith('button')) return name
  return `${depth > 0 ? '' : screen} ${title} ${name}`.trim()
}

/** Closes all dialogs and opens the screen anew. */
async function open(mouse: DoubleClicker, hash: string): Promise<View> {
  for (let tries = 0; tries < 5 && (await mouse.look()).depth > 0; tries += 1) {
    await mouse.page.keyboard.press('Escape')
    await mouse.settle()
  }
  await mouse.page.evaluate((wanted) => {
    location.hash = '#/nowhere'
    location.hash = wanted
  }, hash)
  for (let tries = 0; ; tries += 1) {
    await mouse.settle()
    const view = await mouse.look()
    if (tries === 20 || view.buttons.some(({ name }) => name.startsWith('button'))) return view
  }
}

/**
 * Double-clicks all buttons of a screen and of the dialogs and menus that they open, except those in
 * `done`. Returns descriptions of what went wrong.
 */
export async function pressEverything(
  mouse: DoubleClicker,
  hash: string,
  done: Set<string>,
): Promise<string[]> {
  const faults: string[] = []
  /** Tabs, dialogs and menus by title, with the clicks that lead there and the buttons left. */
  const places = new Map<string, { path: string[]; left: Set<string> }>()
  let view = await open(mouse, hash)
  const { screen } = view
  let path: string[] = []

  const findLeft = () => view.buttons.filter(({ name }) => !done.has(keyOf(view, name)))

  /** Opens the screen anew and clicks the buttons that lead to a place. */
  async function goTo(steps: string[]) {
    view = await open(mouse, hash)
    for (const step of steps) {
      const button = view.buttons.find(({ name }) => name === step)
      if (button) await mouse.click(button)
      view = await mouse.look()
    }
    path = steps
  }

  /** Goes to a place that still has buttons to press. False if there is none. */
  async function moveOn(): Promise<boolean> {
    const [title, place] = [...places].find(([, { left }]) => left.size > 0) ?? []
    if (!place) return false
    await goTo(place.path)
    // Some buttons were there only once, and some lead to another screen the next time.
    const isThere = view.screen === screen && view.title === title
    if (!isThere || findLeft().length === 0) place.left.clear()
    return true
  }

  for (;;) {
    if (view.screen !== screen) {
      view = await open(mouse, hash)
      path = []
    }
    const place = places.get(view.title) ?? { path, left: new Set() }
    places.set(view.title, place)
    const [next, ...others] = findLeft().filter(({ name }) => !ending.test(name))
    place.left = new Set(others.map(({ name }) => name))
    if (!next) {
      if (await moveOn()) continue
      return faults
    }
    let before = view
    const key = keyOf(before, next.name)
    done.add(key)
    let result = await mouse.doubleClick(next, before)
    if (result.faults.length > 0) {
      // On a busy machine a late effect of the first click looks like one of the second. If the
      // button is gone, the second click has removed it.
      await goTo(place.path)
      const again = view.buttons.find(({ name }) => name === next.name)
      before = view
      if (again) result = await mouse.doubleClick(again, before)
    }
    faults.push(...result.faults.map((fault) => `${key}: ${fault}`))
    view = result.view
    if (result.hasOpened && view.depth === before.depth) {
      // The second click has closed the menu again.
      await mouse.click(next)
      view = await mouse.look()
    }
    if (view.title !== before.title) path = [...place.path, next.name]
  }
}
