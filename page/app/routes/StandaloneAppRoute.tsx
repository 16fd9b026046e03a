import { useSearchParams } from 'react-router'
import { StandaloneAppView } from '../../extensions/appLibrary/StandaloneAppView'

/** Its query comes from the host, which has opened the window for this one app. */
export function StandaloneAppRoute() {
  const [query] = useSearchParams()
  return <StandaloneAppView {...Object.fromEntries(query)} />
}
