/**
 * Ends live voice in the application's other windows, since two agents would hear and answer each
 * other. Calls `onOtherStart` when another window begins, until the returned function is called.
 */
export function endLiveVoiceElsewhere(onOtherStart: () => void): () => void {
  const end = new AbortController()
  const hasEnded = new Promise<void>((resolve) => {
    end.signal.addEventListener('abort', () => resolve())
  })
  // Each window takes this lock from the previous one, whose request then fails. After its end, this
  // conversation's request may also fail because the same window has begun another one.
  navigator.locks
    .request('qem.liveVoice', { steal: true }, () => hasEnded)
    .catch(() => end.signal.aborted || onOtherStart())
  return () => end.abort()
}
