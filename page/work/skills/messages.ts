/*
 * Holds the texts of the skills screens as react-intl descriptors, each with an id and an English
 * default. They are plain data: `useAqoCatalog` and `useSkillImport` pass them to `formatMessage`,
 * which looks the id up in the provider's messages and falls back to `defaultMessage`. Each id is
 * `skillsView.` followed by the key, so renaming a key calls for the same change in its id and in
 * the translations stored under it.
 */
import { defineMessage, defineMessages, type MessageValue } from 'react-intl'

/**
 * Two parts are merged here. The texts in `defineMessages` have no placeholders and can be
 * formatted as they are. `skillsDescription` stands apart because its type parameter declares the
 * `shortcut` value, which a caller has to pass to fill `{shortcut}`. Braces in a default text are
 * placeholder syntax, so a literal brace would need escaping. `invalidSkillMd` describes the check
 * in `useSkillImport`: a missing description is refused, while a missing name is first replaced by
 * one taken from the path.
 */
export const skillsViewMessages = {
  ...defineMessages({
    addSkill: { id: 'skillsView.addSkill', defaultMessage: 'Add Skill' },
    addSkillTooltip: {
      id: 'skillsView.addSkillTooltip',
      defaultMessage: 'Import a skill from a .skill.json export or a SKILL.md file',
    },
    adjustSearchTerms: {
      id: 'skillsView.adjustSearchTerms',
      defaultMessage: 'Try adjusting your search terms',
    },
    aqoMarketButton: { id: 'skillsView.aqoMarketButton', defaultMessage: 'AQO Skill Market' },
    aqoMarketButtonTooltip: {
      id: 'skillsView.aqoMarketButtonTooltip',
      defaultMessage:
        'Browse server-hosted skills from Kestro AQO (visible to your role) and install the aqo-mcp adapter',
    },
    aqoServerBadge: { id: 'skillsView.aqoServerBadge', defaultMessage: 'server-side' },
    aqoServerHint: {
      id: 'skillsView.aqoServerHint',
      defaultMessage:
        'Run on the AQO server via the aqo-mcp adapter — ask qem in a new chat session to use them (e.g. /aqo:).',
    },
    aqoServerSection: {
      id: 'skillsView.aqoServerSection',
      defaultMessage: 'AQO server-side skills',
    },
    aqoSignedOutBadge: { id: 'skillsView.aqoSignedOutBadge', defaultMessage: 'signed out' },
    aqoSignedOutHint: {
      id: 'skillsView.aqoSignedOutHint',
      defaultMessage:
        'Signed out of AQO — server-side skills (and the /aqo: commands) only appear after you sign in. The sign-in lives under Account in the sidebar.',
    },
    errorLoadingSkills: {
      id: 'skillsView.errorLoadingSkills',
      defaultMessage: 'Error Loading Skills',
    },
    hoxToolsHint: {
      id: 'skillsView.hoxToolsHint',
      defaultMessage:
        'Installed with the HOX toolkit. These run inside a chat session — start a NEW session and ask qem to hox_connect with the job-station URL, or type /hox: in the input to pick a tool.',
    },
    hoxToolsSection: {
      id: 'skillsView.hoxToolsSection',
      defaultMessage: 'HOX field-delivery tools (hox-mcp)',
    },
    importFailed: { id: 'skillsView.importFailed', defaultMessage: 'Failed to import skill' },
    importSuccess: { id: 'skillsView.importSuccess', defaultMessage: 'Skill added' },
    invalidSkillMd: {
      id: 'skillsView.invalidSkillMd',
      defaultMessage:
        'The SKILL.md file must include a description in its frontmatter (a name is derived from the file or folder when omitted)',
    },
    noMatchingSkills: {
      id: 'skillsView.noMatchingSkills',
      defaultMessage: 'No matching skills found',
    },
    noSkillsDescription: {
      id: 'skillsView.noSkillsDescription',
      defaultMessage:
        'Skills are loaded from SKILL.md files in ~/.config/agents/skills/, .qem/skills/, or other supported directories.',
    },
    noSkillsInstalled: {
      id: 'skillsView.noSkillsInstalled',
      defaultMessage: 'No skills installed',
    },
    refreshAqoCatalog: {
      id: 'skillsView.refreshAqoCatalog',
      defaultMessage: 'Refresh the AQO skill catalog',
    },
    refreshAqoCatalogDone: {
      id: 'skillsView.refreshAqoCatalogDone',
      defaultMessage: 'AQO skill catalog refreshed',
    },
    refreshAqoCatalogFailed: {
      id: 'skillsView.refreshAqoCatalogFailed',
      defaultMessage: 'Failed to refresh the AQO skill catalog',
    },
    searchSkillsPlaceholder: {
      id: 'skillsView.searchSkillsPlaceholder',
      defaultMessage: 'Search skills...',
    },
    skillsTitle: { id: 'skillsView.skillsTitle', defaultMessage: 'Skills' },
    tryAgain: { id: 'skillsView.tryAgain', defaultMessage: 'Try Again' },
  }),
  skillsDescription: defineMessage<{ shortcut: MessageValue }>({
    id: 'skillsView.skillsDescription',
    defaultMessage: 'View installed skills that extend Qem capabilities. {shortcut} to search.',
  }),
}
