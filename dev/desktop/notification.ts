import type { NotificationConstructorOptions } from 'electron'
import { DesktopEmitter } from './emitter'
import { trace } from './trace'

/** A notification that is written to the trace instead of the screen. Tests can click it. */
export class Notification extends DesktopEmitter<'show' | 'click' | 'close' | 'failed'> {
  readonly title: string
  readonly body: string

  static isSupported = () => true

  constructor({ title = '', body = '' }: NotificationConstructorOptions = {}) {
    super(['show', 'click', 'close', 'failed'])
    this.title = title
    this.body = body
  }

  show(): void {
    trace('notification.show', { title: this.title, body: this.body })
    shownNotifications.push(this)
    this.emit('show')
  }

  close(): void {
    shownNotifications.splice(shownNotifications.indexOf(this), 1)
    this.emit('close')
  }
}

export const shownNotifications: Notification[] = []
