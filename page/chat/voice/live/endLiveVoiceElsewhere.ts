/**
 * Ends live voice in the application's other windows, since two agents would hear and answer each
 * other. Calls `onOtherStart` when another window begins, until the returned function is called.
 */
export function endLiveVoiceElsewhere(onOtherStart: () => void): () => void {
  let end = () => {}
  const hasEnded = new Promise<void>((resolve) => {
    end = resolve
  })
  // Each window takes this lock from the previous one, whose request then fails.
  navigator.locks.request('qem.liveVoice', { steal: true }, () => hasEnded).catch(onOtherStart)
  return end
}
