import { useSearchParams } from 'react-router'
import { StandaloneAppView } from '../../extensions/appLibrary/StandaloneAppView'

/** Shows one app in a window of its own. The host describes the app in the query. */
export function StandaloneAppRoute() {
  const [query] = useSearchParams()
  return <StandaloneAppView {...Object.fromEntries(query)} />
}
