import { useCallback, useEffect, useState } from 'react'
import { useIntl } from 'react-intl'
import type { GatewayInfo } from '../../../protocol/records/gateways'
import { createReload } from '../../core/config/reload'
import { getErrorMessage } from '../../core/errors'
import { repeat } from '../../core/repeat'
import { useStore } from '../../core/store'
import { listGateways, removeGateway, startGateway, stopGateway } from './gatewayCalls'
import { wechatSectionMessages as messages } from './messages'
import { createQrLogin } from './qrLogin'

const wechat = 'wechat'
const refreshMs = 10_000

/** State of the backend's WeChat gateway, and the actions for it. */
export function useWechatGateway() {
  const { formatMessage } = useIntl()
  const [gateway, setGateway] = useState<GatewayInfo>()
  const [isLoaded, setIsLoaded] = useState(false)
  const [loadError, setLoadError] = useState<string>()
  const [actionError, setActionError] = useState<string>()
  const [isBusy, setIsBusy] = useState(false)
  const [reload] = useState(() =>
    createReload(listGateways, (gateways) => {
      setGateway(gateways.find(({ gatewayType }) => gatewayType === wechat))
      setLoadError(undefined)
    }),
  )

  const refresh = useCallback(async () => {
    await reload().catch((error) => setLoadError(getErrorMessage(error)))
    setIsLoaded(true)
  }, [reload])
  useEffect(
    () =>
      repeat(async () => {
        await refresh()
        return refreshMs
      }),
    [refresh],
  )

  const [login] = useState(() => createQrLogin(refresh))
  useEffect(() => login.cancel, [login])

  async function run(work: () => Promise<unknown>) {
    setIsBusy(true)
    setActionError(undefined)
    try {
      await work()
    } catch (error) {
      setActionError(getErrorMessage(error) || formatMessage(messages.bindingFailed))
    }
    setIsBusy(false)
  }
  const change = (work: (type: string) => Promise<unknown>) =>
    run(async () => {
      await work(wechat)
      await refresh()
    })

  const bind = () => run(login.start)
  async function unbind() {
    await change(removeGateway)
    login.cancel()
  }
  return {
    gateway,
    isLoaded,
    loadError,
    actionError,
    isBusy,
    qr: useStore(login),
    bind,
    cancelBinding: login.cancel,
    start: () => change(startGateway),
    stop: () => change(stopGateway),
    unbind,
    rebind: () =>
      run(async () => {
        // The user gets a new code even when the old binding can't be removed.
        await removeGateway(wechat).catch(() => {})
        login.cancel()
        await login.start().finally(refresh)
      }),
  }
}

export type WechatGateway = ReturnType<typeof useWechatGateway>
