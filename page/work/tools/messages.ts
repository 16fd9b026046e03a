/*
 * Holds the texts of the tools page as react-intl descriptors. `ToolsHub` formats the page title,
 * the description and the sign-in prompt, while `listToolCards` passes the others on to `ToolCard`
 * unformatted.
 */
import { defineMessages } from 'react-intl'

/**
 * Each id is `toolsHub.` followed by the key. The ids of the card titles double as React keys in
 * `ToolsHub`, so they must stay distinct even if two titles read the same.
 */
export const toolsHubMessages = defineMessages({
  aqoLoginCta: {
    id: 'toolsHub.aqoLoginCta',
    defaultMessage: 'Log in to AQO to unlock Kestro ecosystem skills →',
  },
  automationDescription: {
    id: 'toolsHub.automationDescription',
    defaultMessage: 'Scheduled tasks and local apps',
  },
  automationTitle: { id: 'toolsHub.automationTitle', defaultMessage: 'Automation' },
  description: {
    id: 'toolsHub.description',
    defaultMessage: 'Skills, scene templates, automation and extensions in one place.',
  },
  extensionsDescription: {
    id: 'toolsHub.extensionsDescription',
    defaultMessage: 'MCP extension management',
  },
  extensionsTitle: { id: 'toolsHub.extensionsTitle', defaultMessage: 'Extensions' },
  recipesDescription: {
    id: 'toolsHub.recipesDescription',
    defaultMessage: 'Reuse common work scenarios with one click',
  },
  recipesTitle: { id: 'toolsHub.recipesTitle', defaultMessage: 'Scene Templates' },
  skillsDescription: {
    id: 'toolsHub.skillsDescription',
    defaultMessage: 'Skill market, AQO/HOX tools, installed skills',
  },
  skillsTitle: { id: 'toolsHub.skillsTitle', defaultMessage: 'AI Skills' },
  title: { id: 'toolsHub.title', defaultMessage: 'Tools' },
})
