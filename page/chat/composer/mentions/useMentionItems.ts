import { useEffect, useState } from 'react'
import { type IntlShape, useIntl } from 'react-intl'
import type { MentionItem } from './mentionItem'
import { listAgentMentionItems } from './sources/agents'
import { listAqoSkillItems, listHoxToolItems } from './sources/platformItems'
import { scanMentionFiles } from './sources/scanMentionFiles'
import { listSlashCommandItems } from './sources/slashCommands'

const listCommands = (workingDir: string, intl: IntlShape) =>
  Promise.all([listSlashCommandItems(workingDir), listAqoSkillItems(intl), listHoxToolItems(intl)])

const listAgentsAndFiles = (workingDir: string, sessionId: string | undefined, end: AbortSignal) =>
  Promise.all([
    listAgentMentionItems(workingDir, sessionId).catch(() => []),
    scanMentionFiles(workingDir, end),
  ])

interface Place {
  isSlashCommand: boolean
  workingDir: string
  sessionId?: string
}

/** All commands, or all agents and files; undefined while they load. */
export function useMentionItems({ isSlashCommand, workingDir, sessionId }: Place) {
  const intl = useIntl()
  const [items, setItems] = useState<readonly MentionItem[]>()

  useEffect(() => {
    const end = new AbortController()
    async function load() {
      const found = isSlashCommand
        ? await listCommands(workingDir, intl)
        : await listAgentsAndFiles(workingDir, sessionId, end.signal)
      return found.flat()
    }
    setItems(undefined)
    load()
      .catch((error) => {
        console.error('Error loading popover items:', error)
        return []
      })
      .then((loaded) => {
        if (!end.signal.aborted) setItems(loaded)
      })
    return () => end.abort()
  }, [isSlashCommand, workingDir, sessionId, intl])

  return items
}
