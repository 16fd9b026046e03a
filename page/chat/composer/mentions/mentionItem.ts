import { type PromptText, quoteLine } from '../../../core/consent/promptText'

/** Something that can be mentioned in a message. */
export interface MentionItem {
  itemType: 'Agent' | 'Directory' | 'File' | 'Builtin' | 'Skill' | 'Recipe'
  name: string
  /** Second line of the entry: a path, a description or the source. */
  extra: string
  relativePath: string
  /** Text to insert; by default the path or the command. */
  insertText?: string
}

/** Quoted, because the names of files, agents and skills may come with somebody else's folder. */
export function getInsertText({ itemType, name, extra, insertText }: MentionItem): PromptText {
  const isPath = itemType === 'File' || itemType === 'Directory'
  return quoteLine(insertText ?? (isPath ? extra : `/${name}`))
}
