import { BrowserWindow, dialog, type MessageBoxOptions, type MessageBoxReturnValue } from 'electron'
import { isChatWindow } from './chatWindows'

/**
 * Shows a message box above the focused chat window. Without a parent it would open behind a window
 * that is always on top. The quick launcher can't be the parent, because it closes when the box
 * takes the focus.
 */
export function askAboveChat(question: MessageBoxOptions): Promise<MessageBoxReturnValue> {
  const focused = BrowserWindow.getFocusedWindow()
  return focused && isChatWindow(focused)
    ? dialog.showMessageBox(focused, question)
    : dialog.showMessageBox(question)
}
