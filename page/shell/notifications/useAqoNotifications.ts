import { useCallback, useEffect, useRef, useState } from 'react'
import type { AqoNotification } from '../../../bridge/records/aqo'

/** The platform's notifications, loaded each time the panel opens. */
export function useAqoNotifications(open: boolean) {
  const [notifications, setNotifications] = useState<AqoNotification[]>([])
  const [progress, setProgress] = useState<'loading' | 'loaded' | 'failed'>('loading')
  const lastLoad = useRef<AbortController>(undefined)

  const reload = useCallback(() => {
    lastLoad.current?.abort()
    const load = new AbortController()
    const { signal } = load
    lastLoad.current = load
    setProgress('loading')
    hostBridge.aqoGetNotifications().then(
      ({ notifications }) => {
        if (signal.aborted) return
        setNotifications(notifications)
        setProgress('loaded')
      },
      (error) => {
        if (signal.aborted) return
        console.error('The AQO notifications could not be loaded:', error)
        setProgress('failed')
      },
    )
  }, [])
  useEffect(() => {
    if (!open) return
    reload()
    return () => lastLoad.current?.abort()
  }, [open, reload])

  /** Marks an item as read in the list only; without an id, all items. */
  const showRead = (id?: string) =>
    setNotifications((items) =>
      items.map((item) => (id === undefined || item.id === id ? { ...item, read: true } : item)),
    )
  return { notifications, progress, reload, showRead }
}
