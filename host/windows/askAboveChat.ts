import { BrowserWindow, dialog, type MessageBoxOptions, type MessageBoxReturnValue } from 'electron'
import { isChatWindow } from './chatWindows'

/**
 * Parent for a dialog: the focused chat window. Without a parent the dialog would open behind a
 * window that is always on top. The quick launcher can't be the parent, because it closes when the
 * dialog takes the focus.
 */
export function findDialogParent(): BrowserWindow | undefined {
  const focused = BrowserWindow.getFocusedWindow()
  return focused && isChatWindow(focused) ? focused : undefined
}

export function askAboveChat(question: MessageBoxOptions): Promise<MessageBoxReturnValue> {
  const parent = findDialogParent()
  return parent ? dialog.showMessageBox(parent, question) : dialog.showMessageBox(question)
}
