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

export function getInsertText({ itemType, name, extra, insertText }: MentionItem): string {
  if (insertText !== undefined) return insertText
  return itemType === 'File' || itemType === 'Directory' ? extra : `/${name}`
}
