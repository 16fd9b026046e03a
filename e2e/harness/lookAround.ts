import { pressable } from '../../page/ui/pressable'

export interface Button {
  /** What it says and where it stands, the same each time it is shown. */
  name: string
  x: number
  y: number
  /** Pressed twice it may go back: it switches, selects or unfolds something. */
  isToggle: boolean
  /** Answers a question, and works only once it has stood still. */
  isAnswer: boolean
}

/** What a user sees: a tab of a screen, or the dialog or menu that covers it. */
export interface View {
  screen: string
  title: string
  /** Number of dialogs and menus on top of each other. */
  depth: number
  buttons: Button[]
}

export const selectors = {
  pressable,
  layer: ':is([role=dialog], [role=menu]):not([data-state=closed])',
  /** Of lists with many equal entries, only the first ones are pressed. */
  entry: ':is(main, [role=dialog]) :is(li, article, [role=article], [data-testid^=provider-card])',
  /** `AnswerButton`. */
  answer: '[data-ready]',
  toggle:
    'summary, select, input, label *, [role=switch], [role=checkbox], [role=radio], [role=tab], [role=menuitemcheckbox], [role=menuitemradio], [aria-expanded], [aria-pressed], [aria-haspopup]',
}

/** Runs in the page. Scrolls each button into view and leaves out those that can't be hit. */
export function lookAround({ pressable, layer, entry, answer, toggle }: typeof selectors): View {
  const counts = new Map<string, number>()
  function count(key: string): number {
    const number = (counts.get(key) ?? 0) + 1
    counts.set(key, number)
    return number
  }
  function nameOf(element: HTMLElement): string {
    const labels = (element.getAttribute('aria-labelledby') ?? '').split(' ')
    const label = labels.map((id) => document.getElementById(id)?.textContent ?? '').join(' ')
    const [outer] = 'labels' in element ? (element.labels as NodeListOf<HTMLElement>) : []
    const icon = element.querySelector('svg')?.getAttribute('class')
    const texts = [label, element.ariaLabel, element.textContent, outer?.textContent, element.title]
    const text = texts.find((one) => one?.trim()) ?? icon ?? ''
    return text.trim().replace(/\s+/g, ' ').replace(/\d+/g, '#').slice(0, 40)
  }
  const places = { notice: '.Toastify *', tab: '[role=tab]', button: `main *, ${layer} *` }
  function placeOf(element: Element): string {
    const found = Object.entries(places).find(([, selector]) => element.matches(selector))
    return found?.[0] ?? 'frame'
  }

  const layers = [...document.querySelectorAll<HTMLElement>(layer)]
  const open = layers.filter((element) => element.checkVisibility())
  const top = open.at(-1)
  const view = top ?? document
  const tabs = [...view.querySelectorAll<HTMLElement>('[role=tab][aria-selected=true]')]
  const entries = new Map<Element, number>()
  const buttons: Button[] = []
  for (const element of view.querySelectorAll<HTMLElement>(pressable)) {
    if (!element.checkVisibility() || element.matches(':disabled, [inert] *')) continue
    // A menu that has just closed is still fading out.
    if (element.closest('[role=menu][data-state=closed], [role=dialog][data-state=closed]'))
      continue
    const item = element.closest(entry)
    if (item && !entries.has(item)) entries.set(item, count(`in ${item.parentElement?.className}`))
    if (item && (entries.get(item) ?? 0) > 2) continue
    const isToggle = element.matches(toggle)
    // Long lists have many switches that work alike.
    if (isToggle && count(`switch ${element.className}`) > 4 && element.role !== 'tab') continue
    element.scrollIntoView({ block: 'nearest', behavior: 'instant' })
    const box = element.getBoundingClientRect()
    const [x, y] = [box.left + box.width / 2, box.top + box.height / 2]
    if (document.elementFromPoint(x, y)?.closest(pressable) !== element) continue
    const own = `${placeOf(element)} "${nameOf(element)}"`
    const number = count(own)
    const name = number > 1 ? `${own} ${number}` : own
    const isAnswer = element.matches(answer)
    buttons.push({ name, x, y, isToggle, isAnswer })
  }
  return {
    screen: location.hash.replace(/\?.*/, ''),
    title: [top, ...tabs].flatMap((element) => (element ? nameOf(element) : [])).join(', '),
    depth: open.length,
    buttons,
  }
}
