import { Dialog } from 'radix-ui'
import { type ComponentType, type ReactNode, useEffect, useState } from 'react'
import { useIntl } from 'react-intl'
import { changePartOfSetting } from '../../core/settings/changePartOfSetting'
import { Button } from '../../ui/Button'
import { Card } from '../../ui/Card'
import { zIndexLayers } from '../../ui/zIndexLayers'
import { type Announcement, announcements as announcementsOfBuild } from './announcements'
import { announcementModalMessages as messages } from './messages'

interface Props {
  announcements?: readonly Announcement[]
  MarkdownContent: ComponentType<{ content: string }>
}

/** Shows the announcements that the user hasn't seen yet. */
export function AnnouncementModal({
  announcements = announcementsOfBuild,
  MarkdownContent,
}: Props) {
  const { formatMessage } = useIntl()
  const [unseen, setUnseen] = useState<readonly Announcement[]>([])

  useEffect(() => {
    if (announcements.length === 0) return
    let mounted = true
    hostBridge.getSetting('seenAnnouncementIds').then((seen) => {
      if (mounted) setUnseen(announcements.filter(({ id }) => !seen.includes(id)))
    })
    return () => {
      mounted = false
    }
  }, [announcements])

  async function dismiss() {
    setUnseen([])
    await changePartOfSetting('seenAnnouncementIds', (seen) => [
      ...new Set([...seen, ...unseen.map(({ id }) => id)]),
    ])
  }

  const [first, ...more] = unseen
  if (!first) return null
  return (
    <AnnouncementModalFrame
      isOpen
      title={more.length > 0 ? String(unseen.length) : first.title}
      actions={
        <Button className="w-full" onClick={dismiss}>
          {formatMessage(messages.gotIt)}
        </Button>
      }
    >
      <div className="thin-scrollbar max-h-96 overflow-y-auto">
        <MarkdownContent content={unseen.map(({ text }) => text).join('\n\n')} />
      </div>
    </AnnouncementModalFrame>
  )
}

interface FrameProps {
  isOpen: boolean
  title?: string
  children: ReactNode
  actions: ReactNode
}

/** A dialog that can only be closed by its buttons. */
function AnnouncementModalFrame({ isOpen, title, children, actions }: FrameProps) {
  return (
    <Dialog.Root open={isOpen}>
      <Dialog.Portal>
        <Dialog.Overlay
          className="popup-backdrop fixed inset-0 flex items-center justify-center bg-black/50 p-4 backdrop-blur-sm"
          style={{ zIndex: zIndexLayers.POPOVER }}
        >
          <Dialog.Content asChild aria-describedby={undefined}>
            <Card className="popup w-full max-w-[440px] px-6 outline-none">
              <Dialog.Title className={title ? 'font-medium text-lg' : 'sr-only'}>
                {title}
              </Dialog.Title>
              {children}
              {actions}
            </Card>
          </Dialog.Content>
        </Dialog.Overlay>
      </Dialog.Portal>
    </Dialog.Root>
  )
}
