import { useModelAndProvider } from '../context/ModelAndProviderProvider'

/** Asks whether new chats start with a provider. When nobody can tell, it counts as not in use. */
export function useActiveProviderCheck() {
  const { getCurrentModelAndProvider } = useModelAndProvider()
  return async (providerId: string): Promise<boolean> => {
    try {
      return (await getCurrentModelAndProvider()).provider === providerId
    } catch (error) {
      console.error('Failed to check current provider:', error)
      return false
    }
  }
}
