import { announce } from '../../ui/announce'
import { shorten } from '../shorten'

/** The question that a button answers. */
export const findQuestion = (button: Element): Element | null =>
  button.closest('[data-question], [role=dialog]')

/** Cuts a text for screen readers, which can't be stopped halfway through it. */
export const shortenForSpeech = (text: string): string => shorten(text, 300)

/** Makes screen readers say the question again. */
export function repeatQuestion(question: Element): void {
  const title = document.getElementById(question.getAttribute('aria-labelledby') ?? '')
  const name = question.getAttribute('aria-label') ?? title?.textContent
  if (name) announce(shortenForSpeech(name))
}
