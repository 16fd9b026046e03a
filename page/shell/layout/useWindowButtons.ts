import { useEffect, useState } from 'react'
import { useHostEvent } from '../../core/hooks/useHostEvent'

/**
 * Whether the system draws the close, minimize and zoom buttons over the page's top left corner.
 */
export function useWindowButtons(): boolean {
  const onMac = hostBridge.platform === 'darwin'
  const [isFullScreen, setIsFullScreen] = useState(false)
  useHostEvent('fullscreen-change', (_event, fullscreen) => setIsFullScreen(fullscreen))
  useEffect(() => {
    if (onMac) hostBridge.getIsFullScreen().then(setIsFullScreen, () => {})
  }, [onMac])
  return onMac && !isFullScreen
}
