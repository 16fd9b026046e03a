import { snakeToTitleCase } from '../../ui/snakeToTitleCase'

/** A tool's full name is that of its extension, "__" and its own. */
export function splitToolName(fullName: string): { extensionName: string; toolName: string } {
  const end = fullName.lastIndexOf('__')
  if (end < 0) return { extensionName: '', toolName: fullName }
  return { extensionName: fullName.slice(0, end), toolName: fullName.slice(end + 2) }
}

export const getShortToolName = (fullName: string) => splitToolName(fullName).toolName

export const getToolTitle = (fullName: string) => snakeToTitleCase(getShortToolName(fullName))
