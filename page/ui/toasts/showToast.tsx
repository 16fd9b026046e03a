import { type ToastOptions, toast } from 'react-toastify'
import { type ErrorToast, ErrorToastContent } from './ErrorToastContent'
import { ToastText } from './ToastText'

export const toastDefaults: ToastOptions = {
  position: 'top-right',
  closeButton: true,
  hideProgressBar: true,
  closeOnClick: true,
  pauseOnHover: true,
  draggable: true,
}

interface TextToast {
  title?: string
  msg?: string
  toastOptions?: ToastOptions
}

const showFor3Seconds =
  (type: 'success' | 'info') =>
  ({ title, msg, toastOptions }: TextToast) =>
    toast[type](<ToastText title={title} msg={msg} />, {
      ...toastDefaults,
      autoClose: 3000,
      ...toastOptions,
    })

export const showSuccessToast = showFor3Seconds('success')
export const showInfoToast = showFor3Seconds('info')

export const showErrorToast = (error: ErrorToast) =>
  toast.error(<ErrorToastContent {...error} />, {
    ...toastDefaults,
    autoClose: error.traceback ? false : 5000,
  })

export const showLoadingToast = ({ title, msg, toastOptions }: TextToast) =>
  toast.loading(<ToastText title={title} msg={msg} />, {
    ...toastDefaults,
    autoClose: false,
    ...toastOptions,
  })
