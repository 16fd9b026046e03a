import { type Id, type ToastOptions, toast } from 'react-toastify'
import { type ErrorToast, ErrorToastContent } from './ErrorToastContent'
import { ToastText } from './ToastText'
import { readingTime, toastTimes } from './toastTimes'

export const toastDefaults: ToastOptions = {
  position: 'top-right',
  closeButton: true,
  hideProgressBar: true,
  closeOnClick: true,
  pauseOnHover: true,
  draggable: true,
}

export interface TextToast {
  title?: string
  msg?: string
  toastOptions?: ToastOptions
}

const showBriefly =
  (type: 'success' | 'info') =>
  ({ title, msg, toastOptions }: TextToast) =>
    toast[type](<ToastText title={title} msg={msg} />, {
      ...toastDefaults,
      autoClose: toastTimes.success,
      ...toastOptions,
    })

export const showSuccessToast = showBriefly('success')
export const showInfoToast = showBriefly('info')

/** Shows an error. One with a button stays until the user closes it. */
export const showErrorToast = (error: ErrorToast) =>
  toast.error(<ErrorToastContent {...error} />, {
    ...toastDefaults,
    autoClose: error.traceback || error.action ? false : readingTime(error.title, error.msg),
  })

export const showLoadingToast = ({ title, msg, toastOptions }: TextToast) =>
  toast.loading(<ToastText title={title} msg={msg} />, {
    ...toastDefaults,
    autoClose: false,
    ...toastOptions,
  })

/** Lets each toast that `show` makes replace the previous one, so that they don't pile up. */
export function replacePrevious<Content>(show: (content: Content) => Id | undefined) {
  let shown: Id | undefined
  return (content: Content) => {
    if (shown) toast.dismiss(shown)
    shown = show(content)
  }
}
