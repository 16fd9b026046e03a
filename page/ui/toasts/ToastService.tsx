import { type Id, toast } from 'react-toastify'
import type { ErrorToast } from './ErrorToastContent'
import {
  type ExtensionLoadingItem,
  GroupedExtensionLoadingToast,
} from './GroupedExtensionLoadingToast'
import { showErrorToast, showLoadingToast, showSuccessToast, toastDefaults } from './showToast'
import { toastTimes } from './toastTimes'

interface ReportOptions {
  /** Suppresses the toast. */
  silent?: boolean
  /** Throws the reported error in addition to showing it. */
  shouldThrow?: boolean
}

interface Report {
  title: string
  msg: string
}

export const extensionLoadingToastId = 'extension-loading'

/** Reports results and errors as toasts. `configure` sets defaults for the whole page. */
export class ToastService {
  private static instance?: ToastService
  private silent = false
  private shouldThrow = false
  /** Extensions whose failure the user knows. Every chat reports it anew until it is mended. */
  private knownFailures = ''

  static getInstance(): ToastService {
    ToastService.instance ??= new ToastService()
    return ToastService.instance
  }

  configure({ silent = this.silent, shouldThrow = this.shouldThrow }: ReportOptions) {
    this.silent = silent
    this.shouldThrow = shouldThrow
  }

  error(report: ErrorToast & Report) {
    this.report(report, {})
  }

  handleError(title: string, msg: string, options: ReportOptions = {}) {
    this.report({ title, msg, traceback: msg }, options)
  }

  loading({ title, msg }: Report): Id | undefined {
    return this.silent ? undefined : showLoadingToast({ title, msg })
  }

  success({ title, msg }: Report): Id | undefined {
    return this.silent ? undefined : showSuccessToast({ title, msg })
  }

  dismiss(id?: Id) {
    if (id) toast.dismiss(id)
  }

  /** Shows one toast for all extensions of a session. Later calls update it. */
  extensionLoading(extensions: ExtensionLoadingItem[], totalCount: number, isComplete = false) {
    if (this.silent) return 'silent'
    const failed = extensions.filter(({ status }) => status === 'error')
    const failures = failed.map(({ name }) => name).join()
    const isKnown = failures !== '' && failures === this.knownFailures
    if (isComplete) this.knownFailures = failures
    const closesItself = isComplete && (isKnown || !failures)
    const body = <GroupedExtensionLoadingToast {...{ extensions, totalCount, isComplete }} />
    const options = {
      autoClose: closesItself ? toastTimes.extensionsLoaded : (false as const),
      closeButton: true,
      closeOnClick: false,
    }
    if (toast.isActive(extensionLoadingToastId)) {
      // A notice that waits to be closed goes on waiting.
      toast.update(extensionLoadingToastId, { render: body, ...(!isKnown && options) })
    } else {
      toast(body, { ...toastDefaults, ...options, toastId: extensionLoadingToastId })
    }
    return extensionLoadingToastId
  }

  private report(
    error: ErrorToast & Report,
    { silent = this.silent, shouldThrow = this.shouldThrow }: ReportOptions,
  ) {
    if (!silent) showErrorToast(error)
    if (shouldThrow) throw new Error(error.msg)
  }
}
