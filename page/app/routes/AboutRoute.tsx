import { useSearchParams } from 'react-router'
import { AboutOverlay } from '../../settings/about/AboutOverlay'
import { useCloseHandler } from './closeRoute'

/** The settings show it too, for sections of theirs. */
export function AboutRoute({ section }: { section?: string }) {
  const [query] = useSearchParams()
  return (
    <AboutOverlay
      onClose={useCloseHandler()}
      scrollToSection={section ?? query.get('section') ?? undefined}
    />
  )
}
