import { snakeToTitleCase } from '../../ui/snakeToTitleCase'

/** Splits a full name such as `developer__shell` into the names of the extension and the tool. */
export function splitToolName(fullName: string): { extensionName: string; toolName: string } {
  const end = fullName.lastIndexOf('__')
  if (end < 0) return { extensionName: '', toolName: fullName }
  return { extensionName: fullName.slice(0, end), toolName: fullName.slice(end + 2) }
}

export const getShortToolName = (fullName: string) => splitToolName(fullName).toolName

export const getToolTitle = (fullName: string) => snakeToTitleCase(getShortToolName(fullName))
