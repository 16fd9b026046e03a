import { useEffect, useEffectEvent, useState } from 'react'
import { useIntl } from 'react-intl'
import { getErrorMessage } from '../../../../core/errors'
import { aqoErrorText } from './aqoErrorText'
import type { TellError } from './useAttempt'

const askEveryMs = 2000
/** No code holds more. */
const longestPayload = 2000

interface Code {
  state: 'loading' | 'waiting' | 'need_bind' | 'expired' | 'error'
  qr?: string
}

/** The code is used up once the sign-in can't be stored, so another poll would only say "expired". */
function skipNetworkFailure(error: unknown): undefined {
  if (getErrorMessage(error).startsWith('cli_')) throw error
}

const pause = () => new Promise((resolve) => setTimeout(resolve, askEveryMs))

/** Fetches a code to scan, and asks what has become of it for as long as it is shown. */
export function useWxCode(typedServer: string, tell: TellError): Code {
  const intl = useIntl()
  const [code, setCode] = useState<Code>({ state: 'loading' })

  const follow = useEffectEvent(async (signal: AbortSignal) => {
    const server = typedServer
    setCode({ state: 'loading' })
    tell()
    try {
      const { qr, ticket } = await hostBridge.aqoWxStart({ server })
      if (signal.aborted) return
      if (qr.length > longestPayload && !qr.startsWith('data:')) throw new Error('server_error')
      setCode({ state: 'waiting', qr })
      for (;;) {
        await pause()
        if (signal.aborted) return
        const answer = await hostBridge.aqoWxPoll({ server, ticket }).catch(skipNetworkFailure)
        if (signal.aborted || answer?.status === 'ok') return
        if (answer && answer.status !== 'waiting') return setCode({ state: answer.status, qr })
      }
    } catch (error) {
      if (signal.aborted) return
      setCode({ state: 'error' })
      tell(aqoErrorText(error, intl))
    }
  })

  useEffect(() => {
    const controller = new AbortController()
    void follow(controller.signal)
    return () => controller.abort()
  }, [])
  return code
}
