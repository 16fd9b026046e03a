import { addText, type TextPages } from './textPages'

/**
 * Output of a running command so far. Cleared when the call's result arrives, since the result
 * repeats all of it and mounted components may hold this object for as long as the chat is open.
 */
export class LiveText {
  pages: TextPages = []

  add(text: string): void {
    this.pages = addText(this.pages, text)
  }

  clear(): void {
    this.pages = []
  }
}
