import { type ToastOptions, toast } from 'react-toastify'
import { chatStoreReader } from '../../core/chat/store'
import { openSessionInPairView } from '../../shell/navigation/openSessionInPairView'
import type { SetView } from '../../shell/navigation/viewNavigator'
import { toastDefaults } from '../../ui/toasts/showToast'
import { ToastText } from '../../ui/toasts/ToastText'

interface SessionNews {
  sessionId: string
  title: string
  msg: string
  note?: string
}

/** Shows a toast about a chat. A click on it opens the chat. */
export function showSessionToast(
  { sessionId, title, msg, note }: SessionNews,
  setView: SetView,
  options?: ToastOptions,
): void {
  const name = chatStoreReader.getSnapshot(sessionId)?.session?.name.trim()
  toast.info(
    <button
      type="button"
      onClick={() => openSessionInPairView(sessionId, setView)}
      className="w-full cursor-pointer text-left"
    >
      <ToastText title={title} msg={name ? `${name} · ${msg}` : msg} />
      {note && <div className="mt-1 text-xs opacity-70">{note}</div>}
    </button>,
    { ...toastDefaults, ...options },
  )
}
