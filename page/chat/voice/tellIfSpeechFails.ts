import { showErrorToast } from '../../ui/toasts/showToast'
import type { SpeakResult } from './speech'

/** For a reading that the user has asked for. One that was ended is no failure. */
export async function tellIfSpeechFails(reading: Promise<SpeakResult>, title: string) {
  const { ok, cancelled, error } = await reading
  if (!ok && !cancelled) showErrorToast({ title, msg: error })
}
