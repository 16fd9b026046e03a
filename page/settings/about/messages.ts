/*
 * Declares the texts of the about page and its update section as react-intl descriptors, grouped
 * by the component or heading that uses them. Components hand a descriptor to formatMessage, which
 * looks up the id in the loaded translations and falls back to defaultMessage. The ids are thus
 * the link to the translations: a changed id loses its translation, while a renamed property only
 * affects the code that imports it.
 */
import { defineMessage, defineMessages, type MessageValue } from 'react-intl'

/**
 * BrandStory pairs each brandStory label with its description by hand, so a new pair shows up only
 * after it is added to the list there. The label ids also serve as React keys in that list.
 */
export const aboutMessages = defineMessages({
  brandStoryClosing: {
    id: 'about.brandStory.closing',
    defaultMessage: 'Be there first. The rest follows from the work.',
  },
  brandStoryConfidenceDesc: {
    id: 'about.brandStory.confidenceDesc',
    defaultMessage: 'Being there is a skill, and trust in it grows with every finished task.',
  },
  brandStoryConfidenceLabel: { id: 'about.brandStory.confidenceLabel', defaultMessage: 'Earned' },
  brandStoryLead: {
    id: 'about.brandStory.lead',
    defaultMessage: 'QEM stands for a way of working with you, and three words describe it.',
  },
  brandStoryPresenceDesc: {
    id: 'about.brandStory.presenceDesc',
    defaultMessage: 'Within reach on the machine you work on, whenever you need it.',
  },
  brandStoryPresenceLabel: { id: 'about.brandStory.presenceLabel', defaultMessage: 'Present' },
  brandStoryResponsibilityDesc: {
    id: 'about.brandStory.responsibilityDesc',
    defaultMessage: 'It answers for its work: you can see what was done, and why.',
  },
  brandStoryResponsibilityLabel: {
    id: 'about.brandStory.responsibilityLabel',
    defaultMessage: 'Accountable',
  },
  brandStorySignature: { id: 'about.brandStory.signature', defaultMessage: 'The QEM team' },
  brandStoryTitle: { id: 'about.brandStory.title', defaultMessage: 'The name behind QEM' },
  description: {
    id: 'about.description',
    defaultMessage:
      'QEM works beside the HOX field-delivery platform through pre-sales, delivery and after-sales: it brings the throughput, you bring the judgement. It also connects you to the AQO platform.',
  },
  title: { id: 'about.title', defaultMessage: 'QEM Desktop Agent' },
  visitWebsite: { id: 'about.visitWebsite', defaultMessage: 'Visit product website ↗' },
})

/**
 * This title has its own id, "aboutPage.title", and so is translated separately from
 * aboutMessages.title, whose id is "about.title" and whose text is the product's name.
 */
export const aboutPageMessages = defineMessages({
  title: { id: 'aboutPage.title', defaultMessage: 'About' },
})

/**
 * The ids here start with "settings." and don't follow the name of the object, so they can't be
 * derived from the property path.
 */
export const versionMessages = defineMessages({
  updatesDescription: {
    id: 'settings.updates.description',
    defaultMessage: 'Check for and install updates to keep qem running at its best',
  },
  updatesTitle: { id: 'settings.updates.title', defaultMessage: 'Updates' },
  versionTitle: { id: 'settings.version.title', defaultMessage: 'Version' },
})

/**
 * Plain texts go through defineMessages, while the three with placeholders use defineMessage with
 * a type that names the values they need. Those names must match the braces in the text: percent
 * 38 gives "Downloading update... 38%", and version "5.0" gives "→ 5.0 available". The texts
 * autoDownload and downloadReady quote the label of installAndRestart, so a new wording of that
 * button has to be repeated in both.
 */
export const updateSectionMessages = {
  ...defineMessages({
    autoDownload: {
      id: 'updateSection.autoDownload',
      defaultMessage:
        'The update downloads automatically in the background. Click "Install & Restart" once the download completes.',
    },
    checkForUpdates: { id: 'updateSection.checkForUpdates', defaultMessage: 'Check for Updates' },
    checking: { id: 'updateSection.checking', defaultMessage: 'Checking for updates...' },
    currentVersion: { id: 'updateSection.currentVersion', defaultMessage: 'Current version' },
    downloadNow: { id: 'updateSection.downloadNow', defaultMessage: 'Download Now' },
    downloadReady: {
      id: 'updateSection.downloadReady',
      defaultMessage: 'Update downloaded — click "Install & Restart" to finish.',
    },
    downloadingUpdate: {
      id: 'updateSection.downloadingUpdate',
      defaultMessage: 'Downloading update...',
    },
    installAndRestart: {
      id: 'updateSection.installAndRestart',
      defaultMessage: 'Install & Restart',
    },
    latestVersion: {
      id: 'updateSection.latestVersion',
      defaultMessage: 'You are running the latest version!',
    },
    loading: { id: 'updateSection.loading', defaultMessage: 'Loading...' },
    upToDate: { id: 'updateSection.upToDate', defaultMessage: '(up to date)' },
    updateAvailable: { id: 'updateSection.updateAvailable', defaultMessage: 'Update available!' },
    viewReleaseNotes: {
      id: 'updateSection.viewReleaseNotes',
      defaultMessage: 'View release notes',
    },
  }),
  downloadingProgress: defineMessage<{ percent: MessageValue }>({
    id: 'updateSection.downloadingProgress',
    defaultMessage: 'Downloading update... {percent}%',
  }),
  versionAvailable: defineMessage<{ version: MessageValue }>({
    id: 'updateSection.versionAvailable',
    defaultMessage: '→ {version} available',
  }),
  versionIsAvailable: defineMessage<{ version: MessageValue }>({
    id: 'updateSection.versionIsAvailable',
    defaultMessage: 'Version {version} is available',
  }),
}
