/*
 * Draws a value of the JSON tree that is neither a list nor an object, coloured by its type. A
 * long string becomes a button with a preview, which hands the full text and its path to
 * `onOpenText`.
 */
import { isShortened, jsonStringPreview } from './jsonTexts'

interface Props {
  value: unknown
  path: string
  onOpenText: (text: { path: string; value: string }) => void
}

const colors: Record<string, string> = {
  number: 'text-purple-700 dark:text-purple-300',
  boolean: 'text-amber-700 dark:text-amber-300',
}

export function JsonLeafValue({ value, path, onOpenText }: Props) {
  if (typeof value !== 'string')
    return <span className={colors[typeof value] ?? 'text-text-secondary'}>{String(value)}</span>
  // Quoted after shortening, so that no escape sequence is cut in half.
  const shown = JSON.stringify(jsonStringPreview(value))
  if (!isShortened(value))
    return <span className="text-green-700 dark:text-green-300">{shown}</span>
  return (
    <button
      type="button"
      title={path}
      onClick={() => onOpenText({ path, value })}
      className="wrap-anywhere cursor-pointer rounded-sm text-left text-blue-700 hover:underline dark:text-blue-300"
    >
      {shown}
    </button>
  )
}
