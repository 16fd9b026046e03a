import { useState } from 'react'
import { useIntl } from 'react-intl'
import { useConfig } from '../../core/config/ConfigProvider'
import { AnswerButton } from '../../core/consent/AnswerButton'
import { consentMessages } from '../../core/consent/messages'
import { revealLine } from '../../core/consent/revealText'
import { StrangersText } from '../../core/consent/StrangersText'
import { Verbatim } from '../../core/consent/Verbatim'
import type { AddExtension } from '../../core/extensions/changeDefaultExtensions'
import type { ExtensionTrust } from '../../core/extensions/extensionTrust'
import { installExtensionFromDeeplink } from '../../core/extensions/installExtension'
import {
  extensionNameFromUrl,
  getExtensionDeeplinkUrl,
  parseExtensionDeeplinkCommand,
} from '../../core/extensions/readInstallLink'
import { useNavigation } from '../../shell/navigation/viewNavigator'
import { cn } from '../../ui/cn'
import {
  Dialog,
  DialogContent,
  DialogDescription,
  DialogFooter,
  DialogHeader,
  DialogTitle,
} from '../../ui/Dialog'
import { leaveScreen } from '../../ui/useUnsavedQuestion'
import { useNameCheck } from '../useNameCheck'
import { extensionInstallModalMessages as messages } from './messages'

const variants = {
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

export function InstallQuestion({ link, trust, onClose }: Props) {
  const { formatMessage } = useIntl()
  const { addExtension } = useConfig()
  const setView = useNavigation()
  const checkName = useNameCheck()
  const [isInstalling, setIsInstalling] = useState(false)
  const { title, refuse, accept, ...look } = variants[trust]

  const addNewExtension: AddExtension = async (name, ...rest) => {
    // An extension of the same name may have been added while the dialog was open.
    await checkName(name)
    await addExtension(name, ...rest)
  }

  const showExtensions: typeof setView = (...view) => leaveScreen(() => setView(...view))

  async function install() {
    setIsInstalling(true)
    try {
      await installExtensionFromDeeplink(link, addNewExtension, showExtensions)
      onClose()
    } catch {
      // `installExtensionFromDeeplink` has shown the error, and the user may retry.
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
          <p className="text-sm text-text-quiet">{formatMessage(consentMessages.linkAsks)}</p>
        </DialogHeader>
        <DialogDescription
          asChild
          className="thin-scrollbar flex min-h-0 flex-col gap-4 overflow-y-auto pt-0 text-text-primary"
        >
          <div>
            <InstallMessage link={link} trust={trust} />
          </div>
        </DialogDescription>
        <DialogFooter>
          <AnswerButton refuses variant="outline" disabled={isInstalling} onClick={onClose}>
            {formatMessage(refuse)}
          </AnswerButton>
          {accept && (
            <AnswerButton
              variant={trust === 'untrusted' ? 'destructive' : 'default'}
              disabled={isInstalling}
              onClick={install}
            >
              {formatMessage(isInstalling ? messages.installing : accept)}
            </AnswerButton>
          )}
        </DialogFooter>
      </DialogContent>
    </Dialog>
  )
}

/** Shows the command first: the name comes from the link and could imitate the question. */
function InstallMessage({ link, trust }: Pick<Props, 'link' | 'trust'>) {
  const { formatMessage } = useIntl()
  const command = parseExtensionDeeplinkCommand(link) || formatMessage(messages.unknownCommand)
  const name = (
    <b className="font-medium">
      <StrangersText text={extensionNameFromUrl(link)} limit={100} reveal={revealLine} />
    </b>
  )
  const securityMessage = formatMessage(messages.untrustedSecurityMessage)
  return (
    <>
      <div data-runs className="flex flex-col gap-1">
        <span className="font-medium">
          {getExtensionDeeplinkUrl(link) ? 'URL:' : formatMessage(messages.commandLabel)}{' '}
        </span>
        <Verbatim text={command} reveal={revealLine} />
      </div>
      <p className="wrap-anywhere whitespace-pre-line">
        {trust === 'trusted' && formatMessage(messages.trustedMessage, { name })}
        {trust === 'blocked' && formatMessage(messages.blockedMessage, { name })}
        {trust === 'untrusted' &&
          formatMessage(messages.untrustedMessage, { securityMessage, name })}
      </p>
    </>
  )
}
