/** Something that can be mentioned in a message. */
export interface MentionItem {
  itemType: 'Agent' | 'Directory' | 'File' | 'Builtin' | 'Skill' | 'Recipe'
  name: string
  /** The second line: a path, a description or where it comes from. */
  extra: string
  relativePath: string
  /** What goes into the text, unless it follows from the rest. */
  insertText?: string
}

export function getInsertText({ itemType, name, extra, insertText }: MentionItem): string {
  if (insertText !== undefined) return insertText
  return itemType === 'File' || itemType === 'Directory' ? extra : `/${name}`
}
