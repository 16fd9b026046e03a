/*
 * Renders a static card that tells the story behind the name, with no state beyond the current
 * language. The texts come from the shared about messages and are formatted while rendering, so
 * the module-level list holds message descriptors and not finished strings. Symbols, numbers and
 * the short name are hidden from screen readers, which leaves them the headings and sentences.
 */
import { useIntl } from 'react-intl'
import { Card, CardContentSlot } from '../../ui/Card'
import { aboutMessages as messages } from './messages'

/**
 * Drawn twice: as a large faint background figure from the md breakpoint up, and as the small
 * framed icon beside the title.
 */
const glyph = '✻'

/**
 * The order here is the order on the page and gives the numbers: index 0 becomes "01", index 2
 * becomes "03". The zero is literal text, so the numbering suits up to nine entries. Each label id
 * doubles as the React key and must stay unique.
 */
const words = [
  { label: messages.brandStoryPresenceLabel, text: messages.brandStoryPresenceDesc },
  { label: messages.brandStoryResponsibilityLabel, text: messages.brandStoryResponsibilityDesc },
  { label: messages.brandStoryConfidenceLabel, text: messages.brandStoryConfidenceDesc },
]

/** Explains the product's name. */
export function BrandStory() {
  const { formatMessage } = useIntl()
  return (
    <Card data-testid="about-brand-story" className="relative overflow-hidden">
      <span
        aria-hidden
        className="-top-8 pointer-events-none absolute right-4 hidden select-none text-[180px] leading-none opacity-5 md:block"
      >
        {glyph}
      </span>
      <CardContentSlot className="relative flex flex-col gap-4 px-4 text-sm">
        <div className="flex items-center gap-3">
          <span
            aria-hidden
            className="flex size-9 items-center justify-center rounded-md border border-border-primary text-lg"
          >
            {glyph}
          </span>
          <h2 className="flex-1 text-base">{formatMessage(messages.brandStoryTitle)}</h2>
          <span aria-hidden className="text-text-quiet text-xs tracking-[0.3em]">
            QEM
          </span>
        </div>
        <p>{formatMessage(messages.brandStoryLead)}</p>
        <ol className="flex flex-col gap-3">
          {words.map(({ label, text }, index) => (
            <li key={label.id} className="flex gap-3">
              <span aria-hidden className="font-mono text-text-quiet text-xs leading-5">
                0{index + 1}
              </span>
              <div>
                <h3 className="font-medium">{formatMessage(label)}</h3>
                <p className="text-text-quiet">{formatMessage(text)}</p>
              </div>
            </li>
          ))}
        </ol>
        <figure className="border-border-tertiary border-l-2 pl-4">
          <blockquote>{formatMessage(messages.brandStoryClosing)}</blockquote>
          <figcaption className="mt-1 text-text-quiet text-xs">
            {formatMessage(messages.brandStorySignature)}
          </figcaption>
        </figure>
      </CardContentSlot>
    </Card>
  )
}
