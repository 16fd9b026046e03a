import { useState } from 'react'
import { useIntl } from 'react-intl'
import { useConfig } from '../../core/config/ConfigProvider'
import type { AddExtension } from '../../core/extensions/extensionDefaults'
import type { ExtensionTrust } from '../../core/extensions/extensionTrust'
import { installExtensionFromDeeplink } from '../../core/extensions/installExtension'
import {
  extensionNameFromUrl,
  getExtensionDeeplinkUrl,
  parseExtensionDeeplinkCommand,
} from '../../core/extensions/installLink'
import { showHiddenInLine } from '../../core/showHiddenCharacters'
import { useNavigation } from '../../shell/navigation/viewNavigator'
import { Button } from '../../ui/Button'
import { cn } from '../../ui/cn'
import {
  Dialog,
  DialogContent,
  DialogDescription,
  DialogFooter,
  DialogHeader,
  DialogTitle,
} from '../../ui/Dialog'
import { useNameCheck } from '../useNamesake'
import { extensionInstallModalMessages as messages } from './messages'

const looks = {
  trusted: { title: messages.trustedTitle, refuse: messages.no, accept: messages.yes },
  untrusted: {
    title: messages.untrustedTitle,
    color: 'text-text-warning',
    refuse: messages.cancel,
    accept: messages.installAnyway,
  },
  blocked: {
    title: messages.blockedTitle,
    color: 'text-text-danger',
    refuse: messages.ok,
    accept: undefined,
  },
} as const

interface Props {
  link: string
  trust: ExtensionTrust
  onClose: () => void
}

export function ExtensionInstallDialog({ link, trust, onClose }: Props) {
  const { formatMessage } = useIntl()
  const { addExtension } = useConfig()
  const setView = useNavigation()
  const checkName = useNameCheck()
  const [isInstalling, setIsInstalling] = useState(false)
  const { title, refuse, accept, ...look } = looks[trust]

  const addNewExtension: AddExtension = async (name, ...rest) => {
    // The dialog may have been open for long.
    await checkName(name)
    await addExtension(name, ...rest)
  }

  async function install() {
    setIsInstalling(true)
    try {
      await installExtensionFromDeeplink(link, addNewExtension, setView)
      onClose()
    } catch {
      // The user has been told, and may try again.
      setIsInstalling(false)
    }
  }

  return (
    <Dialog open onOpenChange={(open) => !open && onClose()}>
      <DialogContent className="flex max-h-[85vh] flex-col">
        <DialogHeader className="pr-6">
          <DialogTitle className={cn('color' in look && look.color)}>
            {formatMessage(title)}
          </DialogTitle>
        </DialogHeader>
        <DialogDescription className="min-h-0 overflow-y-auto pt-0 whitespace-pre-line text-text-primary [overflow-wrap:anywhere]">
          <InstallMessage link={link} trust={trust} />
        </DialogDescription>
        <DialogFooter>
          <Button variant="outline" disabled={isInstalling} onClick={onClose}>
            {formatMessage(refuse)}
          </Button>
          {accept && (
            <Button
              variant={trust === 'untrusted' ? 'destructive' : 'default'}
              disabled={isInstalling}
              onClick={install}
            >
              {formatMessage(isInstalling ? messages.installing : accept)}
            </Button>
          )}
        </DialogFooter>
      </DialogContent>
    </Dialog>
  )
}

function InstallMessage({ link, trust }: Pick<Props, 'link' | 'trust'>) {
  const { formatMessage } = useIntl()
  const name = showHiddenInLine(extensionNameFromUrl(link))
  const command =
    showHiddenInLine(parseExtensionDeeplinkCommand(link)) || formatMessage(messages.unknownCommand)
  if (trust === 'trusted') return formatMessage(messages.trustedMessage, { name, command })
  if (trust === 'blocked') return formatMessage(messages.blockedMessage, { name, command })
  const securityMessage = formatMessage(messages.untrustedSecurityMessage)
  return getExtensionDeeplinkUrl(link)
    ? formatMessage(messages.untrustedMessageWithUrl, { securityMessage, name, url: command })
    : formatMessage(messages.untrustedMessageWithCommand, { securityMessage, name, command })
}
