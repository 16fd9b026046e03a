import { showErrorToast } from '../../ui/toasts/showToast'
import type { SpeakResult } from './speechQueue'

/** Shows an error toast when speech fails. Speech that was stopped hasn't failed. */
export async function reportSpeechError(reading: Promise<SpeakResult>, title: string) {
  const { ok, cancelled, error } = await reading
  if (!ok && !cancelled) showErrorToast({ title, msg: error })
}
