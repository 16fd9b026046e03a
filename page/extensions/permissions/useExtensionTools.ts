import { useEffect, useState } from 'react'
import type { ToolInfo } from '../../../protocol/records/tools'
import { currentChat } from '../../core/chat/currentChat'
import { useStore } from '../../core/store'
import { fetchExtensionTools, hasPermissionRule } from './toolPermissions'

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
      (found) => isWanted && setTools(found.filter(hasPermissionRule)),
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
