import { useIntl } from 'react-intl'
import { revealLine } from '../../../core/consent/revealText'
import { confirmationModalMessages as answers } from '../../../ui/messages'
import { isOnServerMessage, localPathMessages } from '../messages'
import type { LocalDocument } from './localPaths'

/** Returns a function that shows a file or folder in the system's file manager. */
export function useRevealPath() {
  const intl = useIntl()
  const { formatMessage } = intl
  /** In a link's path, line breaks could add sentences that read like the application's own. */
  const reveal = (text: string) => revealLine(text, intl)

  /** Asks first, because the system may send the user's credentials to the server. */
  async function mayConnect(path: string, server: string) {
    const { response } = await hostBridge.showMessageBox({
      type: 'warning',
      buttons: [formatMessage(answers.defaultCancel), formatMessage(answers.defaultConfirm)],
      defaultId: 0,
      title: reveal(path),
      message: formatMessage(isOnServerMessage, { server: reveal(server) }),
      detail: reveal(path),
    })
    return response === 1
  }

  return async (doc: LocalDocument) => {
    if (doc.server && !(await mayConnect(doc.path, doc.server))) return
    const { success } = await hostBridge.revealLocalPath(doc.path)
    if (success) return
    await hostBridge.showMessageBox({
      type: 'warning',
      buttons: ['OK'],
      title: reveal(doc.path),
      message: formatMessage(localPathMessages.pathNotFound),
      detail: reveal(doc.path),
    })
  }
}
