import { useEffect, useEffectEvent, useState } from 'react'
import { useIntl } from 'react-intl'
import { compareAdapterVersions } from '../../../bridge/versions'
import { aqoMarketErrorText } from '../../core/aqo/marketErrorText'
import { useConfig } from '../../core/config/ConfigProvider'
import { BusyButton } from '../../ui/BusyButton'
import { withLabel } from '../../ui/joinTexts'
import { Skeleton } from '../../ui/Skeleton'
import { showSuccessToast } from '../../ui/toasts/showToast'
import {
  adapterPackages,
  adapterVersion,
  findAdapterExtension,
  isLegacyAdapter,
} from '../adapters/adapterPackages'
import { readAdapterManifest } from '../adapters/publishedAdapters'
import { installAndEnableAdapter } from '../adapters/updateAdapters'
import { selfCheckMessages } from '../selfCheck/messages'
import { useAqoBackend } from '../useAqoBackend'
import { aqoMarketMessages as messages } from './messages'

const pkg = 'hox-mcp'
const { extensionName, builtInVersion } = adapterPackages[pkg]

interface Props {
  serverUrl: string
  onError: (error?: string) => void
}

/** Offers the tools of the delivery platform, which need no sign-in here. */
export function HoxToolkitCard({ serverUrl, onError }: Props) {
  const intl = useIntl()
  const { formatMessage } = intl
  const config = useConfig()
  const isAqoBackend = useAqoBackend()
  const [isPublished, setIsPublished] = useState<boolean>()
  const [isInstalling, setIsInstalling] = useState(false)

  const installed = findAdapterExtension(config.extensionsList, pkg)
  const isLegacy = installed && isLegacyAdapter(installed, pkg)
  const version = adapterVersion(installed?.args, pkg) ?? '0'
  const isCurrent = compareAdapterVersions(version, builtInVersion) >= 0

  const checkPublished = useEffectEvent(async () => {
    const manifest = await readAdapterManifest(serverUrl).catch(() => undefined)
    setIsPublished(manifest?.[pkg] !== undefined)
  })
  useEffect(() => void checkPublished(), [])

  async function install() {
    setIsInstalling(true)
    onError(undefined)
    try {
      const manifest = await readAdapterManifest(serverUrl)
      if (!manifest[pkg]) {
        onError(formatMessage(messages.hoxV3Pending))
        return
      }
      const { reason } = await installAndEnableAdapter(pkg, serverUrl, config)
      if (reason) throw new Error(reason)
      const extension = findAdapterExtension(await config.getExtensions(true), pkg)
      showSuccessToast({ title: extensionName, msg: extension?.args?.[0] })
    } catch (error) {
      onError(
        withLabel(intl, formatMessage(messages.installFailed), aqoMarketErrorText(error, intl)),
      )
    } finally {
      setIsInstalling(false)
    }
  }

  function renderState() {
    if (isCurrent) return <p>{formatMessage(messages.hoxV3Installed)}</p>
    if (!isAqoBackend) return <p>{formatMessage(selfCheckMessages.wrongMode)}</p>
    if (isPublished === undefined) return <Skeleton className="h-8 w-32" />
    if (!isPublished) return <p>{formatMessage(messages.hoxV3Pending)}</p>
    const label = installed && !isLegacy ? messages.hoxV3Update : messages.hoxV3Install
    return (
      <BusyButton variant="outline" size="sm" isBusy={isInstalling} onClick={install}>
        {formatMessage(isInstalling ? messages.hoxInstalling : label)}
      </BusyButton>
    )
  }

  return (
    <section className="flex flex-col items-start gap-3 rounded-lg border border-border-primary p-4 text-sm">
      <div className="flex flex-col gap-1">
        <h3 className="font-medium">{formatMessage(messages.hoxV3Title)}</h3>
        <p className="text-text-quiet">{formatMessage(messages.hoxV3Desc)}</p>
      </div>
      {renderState()}
    </section>
  )
}
