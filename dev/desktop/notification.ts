import type { ActivationArguments, NotificationConstructorOptions } from 'electron'
import { DesktopEmitter, DesktopEvent } from './emitter'
import { trace } from './trace'

type Activation = (details: ActivationArguments) => void

let activation: Activation | undefined

/** A notification that is written to the trace instead of the screen. Tests can click it. */
export class Notification extends DesktopEmitter<'show' | 'click' | 'close' | 'failed'> {
  readonly title: string
  readonly body: string
  private readonly silent: boolean
  /** Whether the system has moved the notification from the screen to its list. */
  private isListed = false

  static isSupported = () => true

  static handleActivation(callback: Activation): void {
    activation = callback
  }

  constructor({ title = '', body = '', silent = false }: NotificationConstructorOptions = {}) {
    super(['show', 'click', 'close', 'failed'])
    this.title = title
    this.body = body
    this.silent = silent
    this.once('close', () => {
      this.isListed = true
    })
  }

  show(): void {
    trace('notification.show', { title: this.title, body: this.body, silent: this.silent })
    shownNotifications.push(this)
    this.emit('show')
  }

  /** Simulates a click. Windows reports one in its list only to `handleActivation`. */
  press(): void {
    const isWindows = process.platform === 'win32'
    if (!isWindows || !this.isListed) this.emit('click', new DesktopEvent())
    if (isWindows) activation?.({ type: 'click', arguments: '' })
  }

  close(): void {
    shownNotifications.splice(shownNotifications.indexOf(this), 1)
    this.emit('close')
  }
}

export const shownNotifications: Notification[] = []
