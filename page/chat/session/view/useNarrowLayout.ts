import { useMediaQuery } from '../../../ui/useMediaQuery'

/** The window has no room for controls beside a chat's title. */
export const useNarrowLayout = (): boolean => useMediaQuery('(max-width: 929px)')
