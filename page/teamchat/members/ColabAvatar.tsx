/*
 * Draws a round avatar: the logo for an agent, otherwise initials on a coloured disc with a
 * picture laid over them. The picture's address is the first candidate that isn't in a set of
 * failed addresses, which every avatar in the window shares. A failed load adds to that set and
 * renders the avatar again, which moves it on to the next candidate. Once both candidates have
 * failed, the initials stay visible.
 */
import { type ReactNode, useState } from 'react'
import { cn } from '../../ui/cn'
import { QemLogo } from '../../ui/QemLogo'
import { avatarColour, avatarInitials, defaultAvatarUrl, findAvatarUrl } from './avatar'
import { isAgent, type Person } from './members'

interface Props {
  uid: string
  name: string
  member?: Person
  /** Diameter in pixels. */
  size?: number
  className?: string
}

/** Addresses that failed to load, remembered so that not every message tries them again. */
const broken = new Set<string>()
// Clearing the set renders nothing by itself: an avatar tries its picture again at its next
// render.
window.addEventListener('online', () => broken.clear())

export function ColabAvatar({ uid, name, member, size = 28, className }: Props) {
  // The count is never read. Raising it forces a render, because React doesn't notice a change to
  // `broken`.
  const [, setFailures] = useState(0)
  const box = { width: size, height: size }
  if (isAgent({ uid, bot: member?.bot ?? false })) {
    return (
      <span
        role="img"
        aria-label={name || 'QEM-VORRA'}
        data-testid="avatar-qem-bot"
        style={box}
        className={cn('block shrink-0 overflow-hidden rounded-full', className)}
      >
        <QemLogo className="size-full scale-115" />
      </span>
    )
  }
  // Without a picture of their own, a member gets the default address from `findAvatarUrl` too, so
  // a single failure then leaves `address` undefined.
  const address = [findAvatarUrl(uid, member), defaultAvatarUrl].find((url) => !broken.has(url))
  return (
    <InitialsDisc name={name} colour={avatarColour(uid || name)} size={size} className={className}>
      {address && (
        <img
          key={address}
          src={address}
          alt=""
          loading="lazy"
          decoding="async"
          onError={() => {
            broken.add(address)
            setFailures((count) => count + 1)
          }}
          className="absolute inset-0 size-full object-cover"
        />
      )}
    </InitialsDisc>
  )
}

interface DiscProps extends Pick<Props, 'name' | 'size' | 'className'> {
  colour: string
  /** Picture that covers the initials once it has loaded. */
  children?: ReactNode
}

/**
 * The letter scales with the disc: at 28 pixels the font is 28 × 0.42 = 11.76 pixels.
 */
export const InitialsDisc = ({ name, colour, size = 28, className, children }: DiscProps) => (
  <span
    title={name}
    style={{ width: size, height: size, backgroundColor: colour, fontSize: size * 0.42 }}
    className={cn(
      'relative grid shrink-0 select-none place-items-center overflow-hidden rounded-full font-medium text-white',
      className,
    )}
  >
    <span aria-hidden="true">{avatarInitials(name)}</span>
    {children}
  </span>
)
