import { useRef, useState } from 'react'
import { useIntl } from 'react-intl'
import { useTurnToAsk } from '../../core/consent/useTurnToAsk'
import { getErrorMessage } from '../../core/errors'
import type { ConfiguredExtension } from '../../core/extensions/extensionConfig'
import { checkExtensionTrust, type ExtensionTrust } from '../../core/extensions/extensionTrust'
import { extensionNameFromUrl } from '../../core/extensions/readInstallLink'
import { useHostEvent } from '../../core/hooks/useHostEvent'
import { showHiddenInLine } from '../../core/showHiddenCharacters'
import { ToastService } from '../../ui/toasts/ToastService'
import { useNamesake } from '../useNameCheck'
import { InstallQuestion } from './InstallQuestion'
import { extensionInstallModalMessages as messages } from './messages'

interface ExtensionRequest {
  link: string
  trust: ExtensionTrust
}

/** Asks the user about extension install links that the host passes to this window. */
export function ExtensionInstallModal() {
  /** Oldest first: a new link must not replace the one that the user is deciding about. */
  const [requests, setRequests] = useState<readonly ExtensionRequest[]>([])
  const [request] = requests
  const isAsking = useTurnToAsk(request !== undefined)
  /** Links being checked now. Users double-click, and some programs pass a link on twice. */
  const pendingLinks = useRef(new Set<string>())
  const { formatMessage } = useIntl()
  const findNamesake = useNamesake()

  function showAlreadyInstalled({ name }: ConfiguredExtension) {
    ToastService.getInstance().success({
      title: formatMessage(messages.alreadyInstalledTitle, { name }),
      msg: formatMessage(messages.alreadyInstalledMessage, { name }),
    })
  }

  useHostEvent('add-extension', async (_event, link) => {
    if (pendingLinks.current.has(link)) return
    pendingLinks.current.add(link)
    try {
      const name = extensionNameFromUrl(link)
      const installed = await findNamesake(name)
      if (installed) return showAlreadyInstalled(installed)
      const trust = await checkExtensionTrust(link)
      setRequests((waiting) =>
        waiting.some((request) => request.link === link) ? waiting : [...waiting, { link, trust }],
      )
      hostBridge.logInfo(`Extension modal opened: ${trust} for ${showHiddenInLine(name)}`)
    } catch (error) {
      console.error('Error processing extension request:', error)
      ToastService.getInstance().handleError('Failed to add extension', getErrorMessage(error))
    } finally {
      pendingLinks.current.delete(link)
    }
  })

  if (!request || !isAsking) return null
  const { link, trust } = request
  return (
    <InstallQuestion
      key={link}
      link={link}
      trust={trust}
      onClose={() => setRequests((waiting) => waiting.filter((request) => request.link !== link))}
    />
  )
}
