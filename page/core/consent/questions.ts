import { announce } from '../../ui/announce'
import { shorten } from '../shorten'

/** The question that a button answers. */
export const findQuestion = (button: Element): Element | null =>
  button.closest('[data-question], [role=dialog]')

/** Cuts a text for screen readers, which can't be stopped halfway through it. */
export const shortenForSpeech = (text: string): string => shorten(text, 300)

/** Shows by a frame, and by announcing the question again, that a press was no answer. */
export function repeatQuestion(question: Element): void {
  const outline = ['2px solid var(--color-ring-info)', '2px solid transparent']
  question.animate({ outline, outlineOffset: ['-2px', '-2px'] }, 600)
  const title = document.getElementById(question.getAttribute('aria-labelledby') ?? '')
  const name = question.getAttribute('aria-label') ?? title?.textContent
  if (name) announce(shortenForSpeech(name))
}
