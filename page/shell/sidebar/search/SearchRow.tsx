import { Search, X } from 'lucide-react'
import { type KeyboardEvent, type ReactNode, useState } from 'react'
import { useIntl } from 'react-intl'
import { useStore } from '../../../core/store'
import { isComposingKey } from '../../../ui/isComposingKey'
import { navMessages as messages } from '../messages'
import type { PlatformSearch } from './debouncedSearch'

interface Props {
  search: PlatformSearch
  /** Further controls at the end of the row. */
  children: ReactNode
}

export function SearchRow({ search, children }: Props) {
  const { formatMessage } = useIntl()
  const { query } = useStore(search)
  /** Text that an input method is still composing. It isn't searched for until it is finished. */
  const [unfinished, setUnfinished] = useState<string>()
  const clear = () => search.setQuery('')
  function finish(text: string) {
    setUnfinished(undefined)
    search.setQuery(text)
  }
  function onKeyDown(event: KeyboardEvent) {
    if (event.key !== 'Escape' || isComposingKey(event) || !query) return
    // Marks Escape as handled, so that nothing else closes.
    event.preventDefault()
    clear()
  }
  return (
    <div className="flex flex-wrap items-center gap-1">
      <div className="flex h-[26px] min-w-28 flex-1 items-center gap-1.5 rounded-md border border-border-primary px-1.5 focus-within:border-ring-info focus-within:ring-1 focus-within:ring-ring-info">
        <Search className="size-3.5 shrink-0 text-text-quiet" />
        <input
          value={unfinished ?? query}
          placeholder={formatMessage(messages.searchPlaceholder)}
          title={formatMessage(messages.searchPlaceholder)}
          aria-label={formatMessage(messages.searchAria)}
          onChange={({ target, nativeEvent }) => {
            const isComposing = nativeEvent instanceof InputEvent && nativeEvent.isComposing
            if (isComposing) setUnfinished(target.value)
            else finish(target.value)
          }}
          onCompositionEnd={({ currentTarget }) => finish(currentTarget.value)}
          onKeyDown={onKeyDown}
          className="min-w-0 flex-1 text-ellipsis text-xs outline-none placeholder:text-text-quiet"
        />
        {query && (
          <button
            type="button"
            title={formatMessage(messages.clear)}
            aria-label={formatMessage(messages.clearSearch)}
            onClick={clear}
            className="cursor-pointer rounded-sm text-text-quiet hover:text-text-primary"
          >
            <X className="size-3.5" />
          </button>
        )}
      </div>
      {children}
    </div>
  )
}
