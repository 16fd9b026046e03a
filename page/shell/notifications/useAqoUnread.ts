import { useEffect, useState } from 'react'
import { followAqoSession } from '../../core/aqo/followAqoSession'

export function useAqoUnread(): number {
  const [count, setCount] = useState(0)
  useEffect(
    () =>
      followAqoSession(
        () => hostBridge.aqoGetUnread(),
        (event) => (event.type === 'unread' ? event.count : undefined),
        setCount,
      ),
    [],
  )
  return count
}
