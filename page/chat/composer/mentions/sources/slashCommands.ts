import { getAcpClient } from '../../../../core/acp/connection'
import type { MentionItem } from '../mentionItem'

const commandTypes = ['Builtin', 'Recipe', 'Skill'] as const

/** The agent's slash commands, except those of unknown types. */
export async function listSlashCommandItems(workingDir: string): Promise<MentionItem[]> {
  const { qem } = await getAcpClient()
  const cwd = workingDir.trim() || undefined
  const { availableCommands } = await qem.slashCommandsList_unstable({ cwd })
  return availableCommands.flatMap(({ name, description, _meta }) => {
    const itemType = commandTypes.find((type) => type === _meta?.commandType)
    if (!itemType) return []
    const path = _meta?.sourcePath
    const hasPath = itemType === 'Recipe' && typeof path === 'string' && path.trim() !== ''
    return { itemType, name, relativePath: name, extra: hasPath ? path : description }
  })
}
