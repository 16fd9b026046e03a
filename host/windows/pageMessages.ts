import type { BrowserWindow } from 'electron'
import type { HostEventName, HostEvents } from '../../bridge/events'
import { send } from '../bridge'
import { log } from '../log'

interface Page {
  ready: boolean
  /** What the page is told once it is ready; a later event of the same name replaces an earlier. */
  waiting: Map<HostEventName, () => void>
}

const deliveryNotes: Partial<Record<HostEventName, string>> = {
  'set-initial-message': 'Sending pending initial message to window:',
  'add-extension': 'Processing pending deep link for window:',
}

const pages = new WeakMap<BrowserWindow, Page>()

function pageOf(window: BrowserWindow): Page {
  const page = pages.get(window) ?? { ready: false, waiting: new Map() }
  pages.set(window, page)
  return page
}

/** Tells a page something that must not be lost, at once or as soon as the page listens. */
export function sendWhenReady<Name extends HostEventName>(
  window: BrowserWindow,
  name: Name,
  ...values: HostEvents[Name]
): void {
  const { ready, waiting } = pageOf(window)
  if (ready) send(window, name, ...values)
  else waiting.set(name, () => send(window, name, ...values))
}

/** Whether the page still has to be told of such an event, which a second one would replace. */
export const isWaitingFor = (window: BrowserWindow, name: HostEventName): boolean =>
  pageOf(window).waiting.has(name)

/** The page has begun to load, for the first time or again. */
export function markPageLoading(window: BrowserWindow): void {
  pageOf(window).ready = false
}

export function markPageReady(window: BrowserWindow): void {
  const page = pageOf(window)
  page.ready = true
  for (const [name, deliver] of page.waiting) {
    log.info(deliveryNotes[name] ?? `Sending pending ${name} to window:`, window.id)
    deliver()
  }
  page.waiting.clear()
}
