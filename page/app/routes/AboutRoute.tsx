import { useSearchParams } from 'react-router'
import { AboutOverlay } from '../../settings/about/AboutOverlay'
import { useCloseHandler } from './closeRoute'

/** Also rendered by the settings, which pass the section. */
export function AboutRoute({ section }: { section?: string }) {
  const [query] = useSearchParams()
  return (
    <AboutOverlay
      onClose={useCloseHandler()}
      scrollToSection={section ?? query.get('section') ?? undefined}
    />
  )
}
