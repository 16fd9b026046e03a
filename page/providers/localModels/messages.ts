/*
 * Holds the texts of the model library, which components and describePullError pass to
 * `formatMessage`. Texts without values stand together in one `defineMessages` block. Texts with
 * placeholders are defined one by one, because each has its own type parameter that names the
 * values it needs.
 */
import { defineMessage, defineMessages, type MessageValue } from 'react-intl'

/**
 * Each id is the key with the prefix `localInference.`. Translations are found by that id, so
 * renaming one loses its translations and shows the default text. The names in a type parameter
 * must equal the placeholders in the text: `tyvPullFailedHttp` with the status 404 reads "The TYV
 * service returned HTTP 404." In `tyvUpdateAvailable` the text itself supplies the "v" before both
 * versions, so the values are expected without it: 1.3 and 1.2 give "TYV v1.3 is available
 * (running v1.2)".
 */
export const localInferenceMessages = {
  ...defineMessages({
    tyvContactUs: { id: 'localInference.tyvContactUs', defaultMessage: 'Contact us' },
    tyvCopied: { id: 'localInference.tyvCopied', defaultMessage: 'Copied' },
    tyvCopyCommand: { id: 'localInference.tyvCopyCommand', defaultMessage: 'Copy command' },
    tyvDownload: { id: 'localInference.tyvDownload', defaultMessage: 'Download' },
    tyvDownloading: { id: 'localInference.tyvDownloading', defaultMessage: 'Downloading' },
    tyvInstallCmd: { id: 'localInference.tyvInstallCmd', defaultMessage: 'Install' },
    tyvInstallGuide: { id: 'localInference.tyvInstallGuide', defaultMessage: 'Open install page' },
    tyvInstallHint: {
      id: 'localInference.tyvInstallHint',
      defaultMessage:
        'TYV is the local inference engine: it downloads and runs models. Install it once, then this page can pull models directly.',
    },
    tyvInstallTitle: {
      id: 'localInference.tyvInstallTitle',
      defaultMessage: 'Install TYV to run models locally',
    },
    tyvInstalled: { id: 'localInference.tyvInstalled', defaultMessage: 'Installed' },
    tyvLearnMore: { id: 'localInference.tyvLearnMore', defaultMessage: 'About TYV' },
    tyvLibrarySubtitle: {
      id: 'localInference.tyvLibrarySubtitle',
      defaultMessage:
        'Search our model index. Weights are downloaded from the public registry, so the site never proxies them.',
    },
    tyvLibraryTitle: { id: 'localInference.tyvLibraryTitle', defaultMessage: 'TYV model library' },
    tyvNoResults: { id: 'localInference.tyvNoResults', defaultMessage: 'No models matched.' },
    tyvPlatformSupport: {
      id: 'localInference.tyvPlatformSupport',
      defaultMessage:
        'macOS requires Apple Silicon; Linux requires x86_64. Intel Mac and Windows builds are not available yet.',
    },
    tyvRecheck: { id: 'localInference.tyvRecheck', defaultMessage: 'Check again' },
    tyvRetry: { id: 'localInference.tyvRetry', defaultMessage: 'Retry' },
    tyvSearchFailed: {
      id: 'localInference.tyvSearchFailed',
      defaultMessage: 'Could not reach the model index.',
    },
    tyvSearchPlaceholder: {
      id: 'localInference.tyvSearchPlaceholder',
      defaultMessage: 'Search models, e.g. qwen3 / embed / qem',
    },
    tyvSelfBuilt: { id: 'localInference.tyvSelfBuilt', defaultMessage: 'QUON' },
    tyvStartCmd: { id: 'localInference.tyvStartCmd', defaultMessage: 'Start' },
  }),
  tyvPullFailed: defineMessage<{ reason: MessageValue }>({
    id: 'localInference.tyvPullFailed',
    defaultMessage: 'Download failed: {reason}',
  }),
  tyvPullFailedHttp: defineMessage<{ status: MessageValue }>({
    id: 'localInference.tyvPullFailedHttp',
    defaultMessage: 'The TYV service returned HTTP {status}.',
  }),
  tyvPullFailedNetwork: defineMessage<{ url: MessageValue }>({
    id: 'localInference.tyvPullFailedNetwork',
    defaultMessage: 'Cannot reach the local TYV service at {url}. Start it and retry.',
  }),
  tyvServerOffline: defineMessage<{ url: MessageValue }>({
    id: 'localInference.tyvServerOffline',
    defaultMessage:
      'TYV service not detected at {url} — copy the command and run it in a terminal.',
  }),
  tyvUpdateAvailable: defineMessage<{ latest: MessageValue; current: MessageValue }>({
    id: 'localInference.tyvUpdateAvailable',
    defaultMessage: 'TYV v{latest} is available (running v{current}) — upgrade: sudo tyv update',
  }),
}
