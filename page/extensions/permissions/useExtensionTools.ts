import { useEffect, useState } from 'react'
import type { ToolInfo } from '../../../protocol/records/tools'
import { currentChat } from '../../core/chat/currentChat'
import { useStore } from '../../core/store'
import { fetchExtensionTools } from './toolPermissions'

/** Tools that only the application itself calls, so they need no permissions. */
const toolsWithoutRules = ['platform__read_resource', 'platform__list_resources']

type ExtensionTools = 'loading' | 'noSession' | 'failed' | readonly ToolInfo[]

/** An extension's tools in this window's current chat. */
export function useExtensionTools(extensionName: string): ExtensionTools {
  const { sessionId } = useStore(currentChat)
  const [tools, setTools] = useState<ExtensionTools>('loading')

  useEffect(() => {
    if (!sessionId) return
    let isWanted = true
    setTools('loading')
    fetchExtensionTools(sessionId, extensionName).then(
      (found) =>
        isWanted && setTools(found.filter(({ name }) => !toolsWithoutRules.includes(name))),
      (error) => {
        console.error('Error fetching tools:', error)
        if (isWanted) setTools('failed')
      },
    )
    return () => {
      isWanted = false
    }
  }, [sessionId, extensionName])
  return sessionId ? tools : 'noSession'
}
