import { useEffect, useState } from 'react'
import type { ToolInfo } from '../../../protocol/records/tools'
import { currentChat } from '../../core/chat/currentChat'
import { useStore } from '../../core/store'
import { fetchExtensionTools } from './toolPermissions'

/** By these the platform serves its own work, not the user's. */
const withoutRules = ['platform__read_resource', 'platform__list_resources']

type ExtensionTools = 'loading' | 'noSession' | 'failed' | readonly ToolInfo[]

/** The tools that the window's chat has of an extension. */
export function useExtensionTools(extensionName: string): ExtensionTools {
  const { sessionId } = useStore(currentChat)
  const [tools, setTools] = useState<ExtensionTools>('loading')

  useEffect(() => {
    if (!sessionId) return
    let isWanted = true
    setTools('loading')
    fetchExtensionTools(sessionId, extensionName).then(
      (found) => isWanted && setTools(found.filter(({ name }) => !withoutRules.includes(name))),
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
