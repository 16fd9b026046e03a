/*
 * Shows a provider's logo in a black circle, with the provider's name in the alternative text.
 */
import { useIntl } from 'react-intl'
import { cn } from '../../ui/cn'
import { providerLogoMessages as messages } from './messages'
import { providerLogos } from './providerLogos'

export function ProviderLogo({ providerName }: { providerName: string }) {
  const { formatMessage } = useIntl()
  // The logos are keyed by lower-case id, so `OpenAI` finds `openai`; a name without an entry gets
  // `default`.
  const id = providerName.toLowerCase()
  return (
    <div className="flex size-12 shrink-0 items-center justify-center overflow-hidden rounded-full bg-black">
      <img
        src={providerLogos[id] ?? providerLogos.default}
        alt={formatMessage(messages.alt, { providerName })}
        className={cn(
          'max-w-none shrink-0 object-contain',
          // The only black logo, so it is inverted.
          id === 'xai' ? 'size-8 opacity-90 invert' : 'size-16',
        )}
      />
    </div>
  )
}
