import { Maximize2, PictureInPicture2, X } from 'lucide-react'
import { useEffect, useRef } from 'react'
import { useEscapeToClose } from '../../../shell/navigation/useEscapeToClose'
import { mcpAppRendererMessages as messages } from '../messages'
import type { McpAppDisplayMode } from './displayModes'
import { ModeButton } from './ModeButton'

interface Props {
  canPip: boolean
  onChange: (mode: McpAppDisplayMode) => void
}

/** Buttons over an app in the conversation, which switch it to other display modes. */
export const InlineOverlay = ({
  canFullscreen,
  canPip,
  onChange,
}: Props & { canFullscreen: boolean }) => (
  <div className="absolute top-2 right-2 z-10 flex gap-0.5 rounded-md border border-border-primary bg-background-primary p-0.5 opacity-0 shadow-sm transition-opacity touch:opacity-100 focus-within:opacity-100 group-focus-within/app:opacity-100 group-hover/app:opacity-100">
    {canFullscreen && (
      <ModeButton
        label={messages.fullscreen}
        icon={<Maximize2 />}
        onClick={() => onChange('fullscreen')}
      />
    )}
    {canPip && (
      <ModeButton
        label={messages.pictureInPicture}
        icon={<PictureInPicture2 />}
        onClick={() => onChange('pip')}
      />
    )}
  </div>
)

/** Title bar of a full-screen app. Escape leaves full screen, except from inside the app. */
export function FullscreenHeader({ title, canPip, onChange }: Props & { title: string }) {
  const exit = useRef<HTMLButtonElement>(null)
  useEscapeToClose(() => onChange('inline'))
  useEffect(() => exit.current?.focus(), [])
  return (
    <header className="titlebar-drag-region relative flex h-12 shrink-0 items-center justify-end gap-1 border-border-primary border-b px-3">
      <h2 className="pointer-events-none absolute inset-x-24 truncate text-center font-medium text-sm">
        {/* The prefix keeps an app from posing as Qem itself, since apps choose their own names. */}
        App: {title}
      </h2>
      {canPip && (
        <ModeButton
          size="sm"
          label={messages.pictureInPicture}
          icon={<PictureInPicture2 />}
          onClick={() => onChange('pip')}
        />
      )}
      <ModeButton
        size="sm"
        ref={exit}
        label={messages.exitFullscreen}
        title={messages.exitFullscreenTitle}
        icon={<X />}
        onClick={() => onChange('inline')}
      />
    </header>
  )
}
