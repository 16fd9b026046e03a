import { LoaderCircle, RefreshCw } from 'lucide-react'
import { useState } from 'react'
import { useIntl } from 'react-intl'
import { aqoMarketErrorText } from '../../core/aqo/marketErrorText'
import { useConfig } from '../../core/config/ConfigProvider'
import { BusyButton } from '../../ui/BusyButton'
import { Button } from '../../ui/Button'
import { cn } from '../../ui/cn'
import { DialogFooter } from '../../ui/Dialog'
import { ScrollingFields } from '../../ui/ScrollingFields'
import { showErrorToast, showSuccessToast } from '../../ui/toasts/showToast'
import { adapterPackages, findAdapterExtension } from '../adapters/adapterPackages'
import {
  enableAdapter,
  installAndEnableAdapter,
  saveAdapterAccess,
} from '../adapters/updateAdapters'
import { selfCheckMessages } from '../selfCheck/messages'
import { useAqoBackend } from '../useAqoBackend'
import { AqoSkillCard } from './AqoSkillCard'
import type { MarketConnection, MarketIdentity } from './connectMarket'
import { MarketError } from './MarketError'
import { aqoMarketMessages as messages } from './messages'

const pkg = 'aqo-mcp'

interface Props {
  connection: MarketConnection
  isBusy: boolean
  onRefresh: () => void
  error?: string
  onError: (error?: string) => void
  onBack: () => void
  onInstalled: () => void
}

/** The skills that the platform offers, with a button to install them for the agent. */
export function CatalogStep(props: Props) {
  const { connection, isBusy, onRefresh, error, onError, onBack, onInstalled } = props
  const { access, identity, catalog } = connection
  const intl = useIntl()
  const { formatMessage } = intl
  const config = useConfig()
  const isAqoBackend = useAqoBackend()
  const [isInstalling, setIsInstalling] = useState(false)
  const isInstalled = findAdapterExtension(config.extensionsList, pkg) !== undefined

  async function install() {
    setIsInstalling(true)
    onError(undefined)
    try {
      if (isInstalled) await enableAdapter(pkg, config)
      else {
        const { status, reason } = await installAndEnableAdapter(pkg, access.serverUrl, config)
        if (status === 'failed') throw new Error(reason)
      }
      await saveAdapterAccess(access.serverUrl, access.token)
      const count = formatMessage(messages.skillsFound, { count: catalog.skills.length })
      showSuccessToast({
        title: formatMessage(messages.installedTitle),
        msg: `${adapterPackages[pkg].extensionName} · ${count}`,
      })
      onInstalled()
    } catch (error) {
      const msg = aqoMarketErrorText(error, intl)
      showErrorToast({ title: formatMessage(messages.installFailed), msg })
      onError(msg)
    }
    setIsInstalling(false)
  }

  const installLabel = isInstalled ? messages.updateToken : messages.install
  return (
    <>
      <div className="flex items-center gap-4 text-sm">
        <Identity {...identity} />
        <BusyButton variant="outline" size="sm" isBusy={isBusy} onClick={onRefresh}>
          <RefreshCw className={cn(isBusy && 'animate-spin')} />
          {formatMessage(messages.refresh)}
        </BusyButton>
      </div>
      {isInstalled && (
        <p className="text-sm text-text-quiet">{formatMessage(messages.alreadyInstalled)}</p>
      )}
      <ScrollingFields>
        {catalog.skills.length === 0 ? (
          <p className="py-8 text-center text-sm text-text-quiet">
            {formatMessage(messages.emptyCatalog)}
          </p>
        ) : (
          <ul className="flex flex-col gap-3">
            {catalog.skills.map((skill, at) => (
              <AqoSkillCard key={at} skill={skill} />
            ))}
          </ul>
        )}
      </ScrollingFields>
      <MarketError error={error} />
      {!isAqoBackend && (
        <p className="text-right text-sm text-text-quiet">
          {formatMessage(selfCheckMessages.wrongMode)}
        </p>
      )}
      <DialogFooter>
        <Button variant="outline" disabled={isInstalling} onClick={onBack}>
          {formatMessage(messages.back)}
        </Button>
        <BusyButton isBusy={isInstalling || isBusy} disabled={!isAqoBackend} onClick={install}>
          {isInstalling && <LoaderCircle className="animate-spin" />}
          {formatMessage(isInstalling ? messages.installing : installLabel)}
        </BusyButton>
      </DialogFooter>
    </>
  )
}

function Identity({ name, role_label, role, token }: MarketIdentity) {
  const { formatMessage } = useIntl()
  return (
    <p className="min-w-0 flex-1 [overflow-wrap:anywhere]">
      {formatMessage(messages.identity, { name: name || '—', role: role_label || role || '—' })}
      {token?.scope && ` (${formatMessage(messages.tokenScope, { scope: token.scope })})`}
    </p>
  )
}
