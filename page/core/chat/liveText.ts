import { addText, type TextPages } from './textPages'

/**
 * What a running command has printed so far. The call's result holds all of it again, so it is
 * emptied then: drawn components can hold on to this object for as long as a chat is open.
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
