/*
 * Connects the members of the bridge to host functions over Electron's IPC, and sends host events
 * to windows. `handle` reads a member's row in the table to choose both the sender check and the
 * way to answer: a reply object for requests, `returnValue` for sync messages, and nothing for the
 * rest. It also notes the name in `handled`, which `requireAllMembers` compares with the table, so
 * that check has to run after all registrations.
 */
import { BrowserWindow, type IpcMainEvent, type IpcMainInvokeEvent, ipcMain } from 'electron'
import type { Member, Reply } from '../bridge/channel'
import type { HostEventName, HostEvents } from '../bridge/hostEvents'
import { type MemberCall, type MemberName, members } from '../bridge/members'
import { errorText } from './errors'
import { log } from './log'
import { requireApplicationPage, requireAuthorizedWindow } from './windows/checkSender'

type Answer<Name extends MemberName> =
  ReturnType<MemberCall<Name>> | Promise<Awaited<ReturnType<MemberCall<Name>>>>

type Handler<Name extends MemberName> = (
  sender: BrowserWindow,
  ...args: Parameters<MemberCall<Name>>
) => Answer<Name>

const handled = new Set<string>()

/**
 * Registers the handler for one member of the bridge. The sender is checked first, as the member's
 * table row demands. Errors reach the page with the same text, also for a refused sender unless
 * `answerStranger` handles that.
 */
export function handle<Name extends MemberName>(
  name: Name,
  handler: NoInfer<Handler<Name>>,
  answerStranger?: (error: unknown) => NoInfer<Answer<Name>>,
): void {
  const { kind, channel, caller }: Member = members[name]
  handled.add(name)

  const findSender = caller === 'chatWindow' ? requireAuthorizedWindow : requireApplicationPage
  const run = (event: IpcMainEvent | IpcMainInvokeEvent, args: unknown[]) => {
    let sender: BrowserWindow
    try {
      sender = findSender(event)
    } catch (error) {
      // The handler doesn't run for a refused sender; this result takes the place of its answer.
      if (answerStranger) return answerStranger(error)
      throw error
    }
    return handler(sender, ...(args as Parameters<MemberCall<Name>>))
  }

  if (kind === 'request') {
    // Errors are returned as values, because Electron puts its own text before the message when a
    // handler rejects.
    ipcMain.handle(channel, async (event, ...args): Promise<Reply<unknown>> => {
      try {
        return { value: await run(event, args) }
      } catch (error) {
        return { error: errorText(error) }
      }
    })
    return
  }
  ipcMain.on(channel, (event, ...args) => {
    const failed = (error: unknown) => {
      log.error(`Bridge message ${channel} failed:`, error)
      // A page that sent a sync message is blocked until it gets a value, so failures have to set
      // one too.
      if (kind === 'sync') event.returnValue = undefined
    }
    // The `try` sees only what is thrown at once. A one-way handler that returns a promise may
    // reject later, which its own `catch` passes to `failed`.
    try {
      const answer = run(event, args)
      if (kind === 'sync') event.returnValue = answer
      else Promise.resolve(answer).catch(failed)
    } catch (error) {
      failed(error)
    }
  })
}

/** A page would wait forever for an answer from a missing handler. */
export function requireAllMembers(): void {
  const missing = Object.keys(members).filter((name) => !handled.has(name))
  if (missing.length > 0) throw new Error(`The host does not answer: ${missing.join(', ')}`)
}

export function send<Name extends HostEventName>(
  window: BrowserWindow,
  name: Name,
  ...values: HostEvents[Name]
): void {
  // Calling into a destroyed window throws, which would also keep `broadcast` from reaching the
  // windows after it.
  if (!window.isDestroyed() && !window.webContents.isDestroyed()) {
    window.webContents.send(name, ...values)
  }
}

export function broadcast<Name extends HostEventName>(
  name: Name,
  ...values: HostEvents[Name]
): void {
  for (const window of BrowserWindow.getAllWindows()) send(window, name, ...values)
}
