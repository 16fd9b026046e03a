/*
 * Presents the product, its story and its version. Which version card appears depends on the
 * window's configuration: a set QEM_VERSION shows that text alone, otherwise the update controls
 * take its place. If the caller asks for "update", an effect scrolls to those controls shortly
 * after mounting.
 */
import { useEffect, useRef } from 'react'
import { useIntl } from 'react-intl'
import * as buildSettings from '../../../bridge/buildSettings'
import { Button } from '../../ui/Button'
import { Card, CardContentSlot } from '../../ui/Card'
import { QemLogo } from '../../ui/QemLogo'
import { gentleScroll } from '../../ui/reducedMotion'
import { TitledCard } from '../../ui/TitledCard'
import { BrandStory } from './BrandStory'
import { aboutMessages, versionMessages } from './messages'
import { UpdateSection } from './UpdateSection'

/** Scrolling has to wait until the screen has faded in. */
const scrollDelayMs = 100

export function AboutSection({ scrollToSection }: { scrollToSection?: string }) {
  const { formatMessage } = useIntl()
  // When this is set, the updates element isn't rendered, so its ref stays empty and a requested
  // scroll does nothing.
  const fixedVersion = appConfig.get('QEM_VERSION')
  const updates = useRef<HTMLDivElement>(null)

  useEffect(() => {
    // Other values, and undefined, leave the scroll position alone.
    if (scrollToSection !== 'update') return
    // The ref is read when the timer fires, not when it is set, and `?.` covers the case without
    // an updates card.
    const timer = setTimeout(
      () => updates.current?.scrollIntoView({ behavior: gentleScroll(), block: 'center' }),
      scrollDelayMs,
    )
    // Stops a pending scroll if the section is unmounted or the target changes within the delay.
    return () => clearTimeout(timer)
  }, [scrollToSection])

  // The host opens the address; a failure is only logged, and the user sees no message.
  const openWebsite = () =>
    hostBridge
      .openExternal(buildSettings.productSite)
      .catch((error) => console.error('Failed to open website:', error))

  return (
    <div data-testid="about-section" className="flex flex-col gap-4">
      <Card>
        <CardContentSlot className="flex flex-col items-start gap-4 px-4">
          <div className="flex items-center gap-4">
            <QemLogo className="size-14 shrink-0" />
            <h2 className="font-medium text-xl">{formatMessage(aboutMessages.title)}</h2>
          </div>
          <p className="text-sm text-text-quiet">{formatMessage(aboutMessages.description)}</p>
          <Button variant="outline" size="sm" onClick={openWebsite}>
            {formatMessage(aboutMessages.visitWebsite)}
          </Button>
        </CardContentSlot>
      </Card>
      <BrandStory />
      {fixedVersion ? (
        <TitledCard title={formatMessage(versionMessages.versionTitle)}>
          <p className="flex items-center gap-4 font-mono text-2xl">
            <QemLogo className="size-10 shrink-0" />
            {fixedVersion}
          </p>
        </TitledCard>
      ) : (
        <div ref={updates}>
          <TitledCard
            title={formatMessage(versionMessages.updatesTitle)}
            description={formatMessage(versionMessages.updatesDescription)}
          >
            <UpdateSection />
          </TitledCard>
        </div>
      )}
    </div>
  )
}
