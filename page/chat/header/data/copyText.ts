import { showSuccessToast } from '../../../ui/toasts/showToast'

/** Copies a text and shows `successMessage` on success. Errors are only logged. */
export async function copyText(text: string, successMessage: string): Promise<void> {
  try {
    await hostBridge.writeClipboardText(text)
  } catch (error) {
    console.error('Failed to copy:', error)
    return
  }
  showSuccessToast({ msg: successMessage })
}
