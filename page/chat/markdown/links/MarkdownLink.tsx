import type { ComponentProps, MouseEvent } from 'react'
import { useIntl } from 'react-intl'
import { markdownContentMessages } from '../messages'

/** A link that the host opens outside the window, if its address is allowed. */
export function MarkdownLink({ href = '', ...attributes }: ComponentProps<'a'>) {
  const { formatMessage } = useIntl()

  const open = async (event: MouseEvent) => {
    event.preventDefault()
    event.stopPropagation()
    if (!href) return
    try {
      await hostBridge.openExternal(href)
    } catch {
      await hostBridge.showMessageBox({
        type: 'error',
        buttons: ['OK'],
        title: formatMessage(markdownContentMessages.failedToOpenLink),
        message: formatMessage(markdownContentMessages.noApplicationFound),
        detail: href,
      })
    }
  }
  const openByMiddleButton = (event: MouseEvent) => event.button === 1 && open(event)

  return (
    <a
      {...attributes}
      href={href}
      target="_blank"
      rel="noopener noreferrer"
      onClick={open}
      onAuxClick={openByMiddleButton}
    />
  )
}
