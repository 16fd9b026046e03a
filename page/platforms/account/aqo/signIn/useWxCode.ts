import { useEffect, useEffectEvent, useState } from 'react'
import { useIntl } from 'react-intl'
import { getErrorMessage } from '../../../../core/errors'
import { sleep } from '../../../../core/sleep'
import { aqoErrorText } from './aqoErrorText'
import type { OnError } from './useAttempt'

const pollMs = 2000
/** Longest text to draw as a QR code, in characters. */
const longestPayload = 2000

interface Code {
  state: 'loading' | 'waiting' | 'need_bind' | 'expired' | 'error'
  qr?: string
}

/**
 * Ignores network failures, so that the next poll tries again. After a `cli_` error the code is
 * used up, and another poll would only say "expired".
 */
function skipNetworkFailure(error: unknown): undefined {
  if (getErrorMessage(error).startsWith('cli_')) throw error
}

/** Requests a QR code and polls its status for as long as it is shown. */
export function useWxCode(typedServer: string, onError: OnError): Code {
  const intl = useIntl()
  const [code, setCode] = useState<Code>({ state: 'loading' })

  const follow = useEffectEvent(async (signal: AbortSignal) => {
    const server = typedServer
    setCode({ state: 'loading' })
    onError()
    try {
      const { qr, ticket } = await hostBridge.aqoWxStart({ server })
      if (signal.aborted) return
      if (qr.length > longestPayload && !qr.startsWith('data:')) throw new Error('server_error')
      setCode({ state: 'waiting', qr })
      for (;;) {
        await sleep(pollMs, signal)
        const answer = await hostBridge.aqoWxPoll({ server, ticket }).catch(skipNetworkFailure)
        if (signal.aborted || answer?.status === 'ok') return
        if (answer && answer.status !== 'waiting') return setCode({ state: answer.status, qr })
      }
    } catch (error) {
      if (signal.aborted) return
      setCode({ state: 'error' })
      onError(aqoErrorText(error, intl))
    }
  })

  useEffect(() => {
    const controller = new AbortController()
    void follow(controller.signal)
    return () => controller.abort()
  }, [])
  return code
}
