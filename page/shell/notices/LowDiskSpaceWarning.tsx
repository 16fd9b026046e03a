import { useEffect, useEffectEvent } from 'react'
import { useIntl } from 'react-intl'
import { showErrorToast } from '../../ui/toasts/showToast'
import { formatBytes, isLowDiskSpace } from './isLowDiskSpace'
import { diskSpaceMessages as messages } from './messages'

/** Warns once per window when the disk is nearly full, as chats may then fail to be saved. */
export function LowDiskSpaceWarning() {
  const { formatMessage } = useIntl()
  const warn = useEffectEvent((freeBytes: number, totalBytes: number) => {
    const amounts = { free: formatBytes(freeBytes), total: formatBytes(totalBytes) }
    showErrorToast({
      title: formatMessage(messages.warningTitle),
      msg: formatMessage(messages.warningBody, amounts),
    })
  })
  useEffect(() => {
    let mounted = true
    async function check() {
      const disk = await hostBridge.getDiskSpace()
      if (mounted && disk.ok && isLowDiskSpace(disk.freeBytes, disk.totalBytes)) {
        warn(disk.freeBytes, disk.totalBytes)
      }
    }
    check().catch(() => {})
    return () => {
      mounted = false
    }
  }, [])
  return null
}
