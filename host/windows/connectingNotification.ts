import { Notification } from 'electron'

const noticeDelayMs = 1000

/**
 * Shows a notification when connecting takes long. No window is open yet, so otherwise the
 * application would seem not to start.
 */
export async function showWhileConnecting<Answer>(
  url: string,
  connecting: Promise<Answer>,
): Promise<Answer> {
  let notice: Notification | undefined
  const timer = setTimeout(() => {
    notice = new Notification({ title: 'Qem', body: `Connecting to ${url} …`, silent: true })
    notice.show()
  }, noticeDelayMs)
  try {
    return await connecting
  } finally {
    clearTimeout(timer)
    notice?.close()
  }
}
