import { useEffect, useEffectEvent } from 'react'
import { useIntl } from 'react-intl'
import { useAqoStatus } from '../../core/aqo/useAqoStatus'
import { useConfig } from '../../core/config/ConfigProvider'
import { joinSentences } from '../../ui/joinTexts'
import { showSuccessToast } from '../../ui/toasts/showToast'
import { useAqoBackend } from '../useAqoBackend'
import type { AdapterPackage } from './adapterPackages'
import { connectAccount } from './connectAccount'
import { aqoBootstrapMessages as messages } from './messages'
import type { AdapterStatus } from './updateAdapters'

const retryMs = 60_000

/** Installs the agent's platform tools after a sign-in to Aqo, and retries while that fails. */
export function AqoBootstrapHost() {
  const { formatMessage } = useIntl()
  const isAqoBackend = useAqoBackend()
  const status = useAqoStatus()
  const config = useConfig()
  const { server = '', user } = (status?.loggedIn && status) || {}
  const connect = useEffectEvent(() => connectAccount({ server, user }, config))

  const showResult = useEffectEvent((statuses: Record<AdapterPackage, AdapterStatus>) => {
    const changes = Object.values(statuses)
    if (!changes.includes('installed') && !changes.includes('updated')) return
    const isNew = statuses['aqo-mcp'] === 'installed'
    const texts = isNew
      ? [
          messages.installedBody,
          ...(statuses['hox-mcp'] === 'installed' ? [messages.hoxInstalledBody] : []),
        ]
      : [messages.reconciledBody]
    showSuccessToast({
      title: formatMessage(isNew ? messages.installedTitle : messages.reconciledTitle),
      msg: joinSentences(texts.map((text) => formatMessage(text))),
      toastOptions: { autoClose: 8000 },
    })
  })

  const isWanted = isAqoBackend && server !== ''
  useEffect(() => {
    if (!isWanted) return
    let timer: ReturnType<typeof setTimeout>
    let isLeft = false
    async function run() {
      const statuses = await connect().catch((error) => {
        console.error('The AQO tools could not be set up:', error)
        return null
      })
      if (statuses) showResult(statuses)
      const hasFailed = statuses === null || Object.values(statuses ?? {}).includes('failed')
      if (hasFailed && !isLeft) timer = setTimeout(run, retryMs)
    }
    void run()
    return () => {
      isLeft = true
      clearTimeout(timer)
    }
  }, [isWanted, server, user?.id, user?.account, user?.role])
  return null
}
