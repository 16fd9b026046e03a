import {
  replacePrevious,
  showErrorToast,
  showSuccessToast,
  type TextToast,
} from '../../ui/toasts/showToast'

/**
 * Tells how saving or importing a recipe has ended. Replaces the last attempt's error, which would
 * stay until the user closes it.
 */
export const showSaveOutcome = replacePrevious((outcome: TextToast & { traceback?: string }) =>
  outcome.traceback === undefined ? showSuccessToast(outcome) : showErrorToast(outcome),
)
