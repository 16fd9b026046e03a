import { useMediaQuery } from '../../../ui/useMediaQuery'

/** Whether the window is too narrow for controls beside the chat's title. */
export const useNarrowLayout = (): boolean => useMediaQuery('(max-width: 929px)')
