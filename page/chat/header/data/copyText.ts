import { showSuccessToast } from '../../../ui/toasts/showToast'

/** Tells of success only: whoever finds the clipboard unchanged just tries again. */
export async function copyText(text: string, toldAs: string): Promise<void> {
  try {
    await hostBridge.writeClipboardText(text)
  } catch (error) {
    console.error('Failed to copy:', error)
    return
  }
  showSuccessToast({ msg: toldAs })
}
