import { type FormEvent, useEffect, useState } from 'react'
import { useIntl } from 'react-intl'
import { getDefaultWorkingDir } from '../navigation/newChatWorkingDir'
import { launcherMessages } from './messages'

/** Gives the chat window time to take over the question before this window closes. */
const closeDelayMs = 200

/** A text field for asking a question from anywhere, in a small window of its own. */
export function QuickLauncher() {
  const { formatMessage } = useIntl()
  const [text, setText] = useState('')
  const placeholder = formatMessage(launcherMessages.placeholder)

  useEffect(() => {
    document.body.classList.add('bg-transparent')
    return () => document.body.classList.remove('bg-transparent')
  }, [])

  function submit(event: FormEvent) {
    event.preventDefault()
    if (!text.trim()) return
    setText('')
    // The host sends it to the open chat window, or opens one.
    hostBridge.createChatWindow({ query: text, dir: getDefaultWorkingDir() })
    setTimeout(() => hostBridge.closeWindow(), closeDelayMs)
  }

  return (
    <form
      onSubmit={submit}
      className="h-dvh w-full border border-border-primary bg-background-primary/90 shadow-2xl backdrop-blur-xl"
    >
      <input
        // biome-ignore lint/a11y/noAutofocus: the window is this field and nothing else
        autoFocus
        type="text"
        value={text}
        placeholder={placeholder}
        aria-label={placeholder}
        onChange={(event) => setText(event.target.value)}
        className="size-full bg-transparent px-6 text-text-primary text-xl outline-none placeholder:text-text-quiet"
      />
    </form>
  )
}
