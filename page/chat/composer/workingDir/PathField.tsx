import { type KeyboardEvent, useState } from 'react'
import { useIntl } from 'react-intl'
import { Input } from '../../../ui/Input'
import { isComposingKey } from '../../../ui/isComposingKey'
import { showErrorToast } from '../../../ui/toasts/showToast'
import { isAbsoluteWorkingDir } from './dirPath'
import { dirSwitcherMessages as messages } from './messages'

/** Text field for the absolute path of a folder. */
export function PathField({ onEnter }: { onEnter: (dir: string) => void }) {
  const { formatMessage } = useIntl()
  const [text, setText] = useState('')
  const label = formatMessage(messages.enterPathPlaceholder)

  function onKeyDown({ key, nativeEvent }: KeyboardEvent) {
    // Windows copies paths in quotes.
    const dir = text.trim().replace(/^"(.*)"$/, '$1')
    if (key !== 'Enter' || isComposingKey({ nativeEvent }) || !dir) return
    if (isAbsoluteWorkingDir(dir)) onEnter(dir)
    else showErrorToast({ msg: formatMessage(messages.enterPathInvalid) })
  }

  return (
    <Input
      aria-label={label}
      placeholder={label}
      value={text}
      onChange={({ target }) => setText(target.value)}
      onKeyDown={onKeyDown}
      spellCheck={false}
      className="h-8 px-2 text-xs"
    />
  )
}
