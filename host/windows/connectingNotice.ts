import { Notification } from 'electron'

const patienceMs = 1000

/**
 * Tells that a site takes long to answer. There is no window yet, so without a word nobody would
 * know that the application has started at all.
 */
export async function showWhileConnecting<Answer>(
  url: string,
  connecting: Promise<Answer>,
): Promise<Answer> {
  let notice: Notification | undefined
  const timer = setTimeout(() => {
    notice = new Notification({ title: 'Qem', body: `Connecting to ${url} …`, silent: true })
    notice.show()
  }, patienceMs)
  try {
    return await connecting
  } finally {
    clearTimeout(timer)
    notice?.close()
  }
}
