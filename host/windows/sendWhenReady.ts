import type { BrowserWindow } from 'electron'
import type { HostEventName, HostEvents } from '../../bridge/hostEvents'
import { send } from '../bridge'
import { log } from '../log'

interface Page {
  ready: boolean
  /** Events to send once the page is ready. Only the latest event of each name is kept. */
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

/** Sends an event to the page, if necessary after it has loaded. */
export function sendWhenReady<Name extends HostEventName>(
  window: BrowserWindow,
  name: Name,
  ...values: HostEvents[Name]
): void {
  const { ready, waiting } = pageOf(window)
  if (ready) send(window, name, ...values)
  else waiting.set(name, () => send(window, name, ...values))
}

/** Whether an event of this name is still waiting to be sent. Another one would replace it. */
export const isWaitingFor = (window: BrowserWindow, name: HostEventName): boolean =>
  pageOf(window).waiting.has(name)

/** Must be called whenever the page starts to load or reload. */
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
