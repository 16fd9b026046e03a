/*
 * Titles the model library, with a badge for the running version and another when a newer one is
 * known. Versions may come with or without a leading "v", so it is taken off before the text adds
 * its own.
 */
import { HardDrive } from 'lucide-react'
import { useIntl } from 'react-intl'
import { compareTyvVersions, withoutV } from '../../../bridge/versions'
import { Badge } from '../../ui/Badge'
import { CardActionSlot, CardDescriptionSlot, CardHeaderSlot, CardTitleSlot } from '../../ui/Card'
import { LinkButton } from '../../ui/LinkButton'
import { tyvAddresses } from './addresses'
import { localInferenceMessages as messages } from './messages'

interface Props {
  /**
   * Without a version both badges are missing.
   */
  version: string | null | undefined
  latestVersion: string | null
}

export function LibraryHeader({ version, latestVersion }: Props) {
  const { formatMessage } = useIntl()
  // Needs both versions, so an unknown latest one never announces an update. The comparison goes
  // by number, not by text: 0.9.1 against v0.10.0 gives -1 and shows the badge, equal versions
  // give 0 and don't. When a version is missing, the result is a falsy value that React doesn't
  // draw.
  const isOutdated = version && latestVersion && compareTyvVersions(version, latestVersion) < 0
  return (
    <CardHeaderSlot>
      <CardTitleSlot className="flex flex-wrap items-center gap-2">
        <HardDrive className="size-4 shrink-0" />
        <h2>{formatMessage(messages.tyvLibraryTitle)}</h2>
        {version && (
          <Badge>
            {formatMessage(messages.tyvInstalled)} · v{withoutV(version)}
          </Badge>
        )}
        {isOutdated && (
          <Badge data-testid="tyv-update-available" className="whitespace-normal rounded-xl">
            {formatMessage(messages.tyvUpdateAvailable, {
              latest: withoutV(latestVersion),
              current: withoutV(version),
            })}
          </Badge>
        )}
      </CardTitleSlot>
      <CardDescriptionSlot className="col-span-full">
        {formatMessage(messages.tyvLibrarySubtitle)}
      </CardDescriptionSlot>
      <CardActionSlot className="row-span-1 flex">
        <LinkButton data-testid="tyv-learn-more" href={tyvAddresses().aboutPage}>
          {formatMessage(messages.tyvLearnMore)}
        </LinkButton>
      </CardActionSlot>
    </CardHeaderSlot>
  )
}
