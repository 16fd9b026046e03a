/*
 * Shows a QR code for signing in with WeChat and what has become of it. `WxSignIn` decides when a
 * new code is due, and `CodeToScan` follows a single code through `useWxCode`. The two are linked
 * by the `key`: a changed server or round remounts `CodeToScan`, which aborts the old polling and
 * requests a fresh code.
 */
import { LoaderCircle, RefreshCw } from 'lucide-react'
import { useState } from 'react'
import { useIntl } from 'react-intl'
import { useDebouncedValue } from '../../../../core/hooks/useDebouncedValue'
import { Button } from '../../../../ui/Button'
import { aqoAccountMessages as messages } from '../messages'
import type { OnError } from './useAttempt'
import { useWxCode } from './useWxCode'
import { WxCode } from './WxCode'

/**
 * Has an entry for each state of `useWxCode`; a new state needs one here too.
 */
const hints = {
  loading: { text: messages.wxLoading, colour: 'text-text-quiet' },
  waiting: { text: messages.wxHint, colour: 'text-text-quiet' },
  need_bind: { text: messages.wxNeedBind, colour: 'text-text-primary' },
  expired: { text: messages.wxExpired, colour: 'text-text-quiet' },
  error: { text: messages.wxFailed, colour: 'text-text-danger' },
}

interface Props {
  server: string
  onError: OnError
}

/** Debounce in milliseconds, so that typing an address doesn't request a code for each letter. */
const typingMs = 600

/** Signs in whoever scans the QR code with WeChat. */
export function WxSignIn({ server: typedServer, onError }: Props) {
  const [round, setRound] = useState(0)
  const server = useDebouncedValue(typedServer, typingMs)
  // Only the key uses the number: going from round 0 to 1 remounts `CodeToScan` although the
  // server is the same.
  const refresh = () => setRound(round + 1)
  return (
    <CodeToScan key={`${round} ${server}`} server={server} onError={onError} onRefresh={refresh} />
  )
}

function CodeToScan({ server, onError, onRefresh }: Props & { onRefresh: () => void }) {
  const { formatMessage } = useIntl()
  // The hook requests a code only on mount, so a new `server` has no effect without a remount.
  const { state, qr } = useWxCode(server, onError)
  const { text, colour } = hints[state]
  // In these states the code is of no more use, so a refresh button replaces it. `need_bind` isn't
  // among them and keeps the code in view.
  const isOver = state === 'expired' || state === 'error'
  return (
    <div className="flex flex-col items-center gap-3 text-center">
      {!isOver && (
        <div className="grid size-48 place-items-center rounded-lg border border-border-primary bg-white">
          {qr ? <WxCode qr={qr} /> : <LoaderCircle className="size-6 animate-spin text-black/50" />}
        </div>
      )}
      <p role="status" className={`max-w-sm text-sm ${colour}`}>
        {formatMessage(text)}
      </p>
      {isOver && (
        <Button variant="outline" onClick={onRefresh}>
          <RefreshCw />
          {formatMessage(messages.wxRefresh)}
        </Button>
      )}
    </div>
  )
}
