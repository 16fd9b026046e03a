import { useModelAndProvider } from '../currentModel/ModelAndProviderProvider'

/**
 * Returns a function that tells whether new chats use a provider; false if that can't be found out.
 */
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
