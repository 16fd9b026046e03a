import { MessagesSquare } from 'lucide-react'
import { useCallback, useEffect, useRef, useState } from 'react'
import { useIntl } from 'react-intl'
import { useSearchParams } from 'react-router'
import { BackgroundJobBar } from '../chat/background/jobs/BackgroundJobBar'
import type { ColabMessage } from '../core/aqo/conversations'
import { focusUnasked } from '../core/unaskedFocus'
import { EmptyState } from '../ui/EmptyState'
import { SearchContainer } from '../ui/search/SearchContainer'
import { colab as client } from './client/colab'
import type { Colab } from './client/useColab'
import { ColabComposer } from './composer/ColabComposer'
import { sendDraft } from './composer/sendDraft'
import { UploadRows } from './composer/UploadRows'
import { ColabMessageList } from './list/ColabMessageList'
import { useJump } from './list/useJump'
import { useMessageActions } from './list/useMessageActions'
import { useStayAtEnd } from './list/useStayAtEnd'
import { ColabImageLightbox } from './media/ColabImageLightbox'
import { colabMessages as messages } from './messages'
import { ColabChatSkeleton } from './skeletons/skeletons'

interface Props {
  colab: Colab
  /** Opens a chat with the agent about the message. */
  onAsk: (message: ColabMessage) => void
}

/** The open group's messages and its composer. */
export function GroupTalk({ colab, onAsk }: Props) {
  const intl = useIntl()
  const { formatMessage } = intl
  const { activeId, messages: list, isSignedIn, user } = colab
  // Text typed before the user is known would be missing from the user's draft.
  const canWrite = isSignedIn === true || user !== ''
  const input = useRef<HTMLTextAreaElement>(null)
  const [expanded, setExpanded] = useState<ReadonlySet<number>>(new Set())
  const [picture, setPicture] = useState<{ src: string; name: string }>()
  const scroll = useStayAtEnd(list[0]?.seq, list.at(-1)?.seq)
  const { stay } = scroll
  const open = useCallback(
    (seq: number) => {
      stay()
      setExpanded((now) => new Set(now).add(seq))
    },
    [stay],
  )
  const { highlighted, jump } = useJump(scroll.view, open)
  const actions = useMessageActions({
    jump,
    inputRef: input,
    ask: onAsk,
    showPicture: setPicture,
    toggle(seq) {
      if (!expanded.has(seq)) return open(seq)
      setExpanded(new Set([...expanded].filter((other) => other !== seq)))
    },
  })
  useEffect(() => {
    if (canWrite) focusUnasked(input.current, document.activeElement)
  }, [canWrite])
  useRouteMessage(activeId, list.length > 0, jump)

  const hint = isSignedIn ? messages.emptyHint : messages.notSignedIn
  const hasNothing = !activeId && !colab.loading && isSignedIn !== undefined
  return (
    <>
      <SearchContainer
        scrollContainerRef={scroll.view}
        className="relative flex min-h-0 flex-1 flex-col"
      >
        <div
          ref={scroll.view}
          data-testid="colab-messages"
          onScroll={scroll.onScroll}
          className="thin-scrollbar min-h-0 flex-1 overflow-y-auto"
        >
          {colab.messagesLoading && list.length === 0 && <ColabChatSkeleton />}
          {hasNothing && (
            <EmptyState
              icon={<MessagesSquare />}
              title={formatMessage(messages.title)}
              text={formatMessage(hint)}
            />
          )}
          <ColabMessageList
            colab={colab}
            contentRef={scroll.content}
            expanded={expanded}
            highlighted={highlighted}
            onLoadEarlier={client.loadEarlier}
            actions={actions}
          />
        </div>
      </SearchContainer>
      <BackgroundJobBar sessionId="" className="mx-4 mb-2" />
      <UploadRows uploads={colab.uploads} />
      <ColabComposer
        {...colab}
        activeId={canWrite ? activeId : ''}
        draft={client.draftOf(activeId)}
        inputRef={input}
        onSend={() => {
          scroll.follow()
          void sendDraft(activeId, colab.active?.name || formatMessage(messages.title), intl)
        }}
      />
      {picture && <ColabImageLightbox {...picture} onClose={() => setPicture(undefined)} />}
    </>
  )
}

/** Scrolls to the message that the route names, then removes it from the route. */
function useRouteMessage(
  activeId: string,
  hasMessages: boolean,
  jump: (seq: number) => Promise<boolean>,
) {
  const [query, setQuery] = useSearchParams()
  const seq = query.get('conv') === activeId ? Number(query.get('seq')) : 0
  useEffect(() => {
    if (!seq || !hasMessages) return
    let isLeft = false
    void jump(seq).then((isFound) => {
      // Loading an old message can take long, and the reader may have left meanwhile.
      if (!isFound || isLeft) return
      setQuery(
        (now) => {
          now.delete('seq')
          return now
        },
        { replace: true },
      )
    })
    return () => {
      isLeft = true
    }
  }, [seq, hasMessages, jump, setQuery])
}
