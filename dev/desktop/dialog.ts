import { readFileSync } from 'node:fs'
import type { Dialog, MessageBoxOptions, OpenDialogOptions, SaveDialogOptions } from 'electron'
import { tell, trace } from './trace'

type Answer = string | string[]
type WithWindow<Options> = [options: Options] | [window: unknown, options: Options]

/** Looks up the prepared answer to a dialog in the DESKTOP_ANSWERS file, by message or title. */
function findAnswer(message: string | undefined, title: string | undefined): Answer | undefined {
  const file = process.env.DESKTOP_ANSWERS
  if (!file) return undefined
  const answers: Record<string, Answer> = JSON.parse(readFileSync(file, 'utf8'))
  return answers[message ?? ''] ?? answers[title ?? '']
}

/** Callers may pass the dialog's parent window before the options. */
const optionsOf = <Options>(args: WithWindow<Options>): Options => args[args.length - 1] as Options

function chooseButton(options: MessageBoxOptions): number {
  const { title, message, detail, buttons = [] } = options
  const labels = buttons.length > 0 ? buttons : ['OK']
  const answer = findAnswer(message, title)
  if (answer === undefined) {
    const cancelling = labels.findIndex((label) => /^(cancel|no)$/i.test(label))
    const chosen = options.cancelId ?? Math.max(cancelling, 0)
    tell(
      `${[title, message, detail].filter(Boolean).join('\n')}\n[${labels.join('] [')}] → ${labels[chosen]}`,
    )
    return chosen
  }
  const chosen = labels.indexOf(String(answer))
  if (chosen < 0) throw new Error(`DESKTOP_ANSWERS: "${message}" has no button "${answer}".`)
  return chosen
}

function choosePaths({ message, title }: { message?: string; title?: string }): string[] {
  const answer = findAnswer(message, title)
  if (answer === undefined) tell(`The dialog "${title ?? message ?? ''}" is cancelled.`)
  return [answer ?? []].flat()
}

export const dialog = {
  showErrorBox(title: string, content: string): void {
    trace('dialog.showErrorBox', title, content)
    tell(`${title}\n${content}`)
  },
  async showMessageBox(...args: WithWindow<MessageBoxOptions>) {
    trace('dialog.showMessageBox', ...args)
    const options = optionsOf(args)
    return { response: chooseButton(options), checkboxChecked: options.checkboxChecked ?? false }
  },
  async showOpenDialog(...args: WithWindow<OpenDialogOptions>) {
    trace('dialog.showOpenDialog', ...args)
    const filePaths = choosePaths(optionsOf(args))
    return { canceled: filePaths.length === 0, filePaths }
  },
  async showSaveDialog(...args: WithWindow<SaveDialogOptions>) {
    trace('dialog.showSaveDialog', ...args)
    const [filePath = ''] = choosePaths(optionsOf(args))
    return { canceled: filePath === '', filePath }
  },
} satisfies Partial<Dialog>
