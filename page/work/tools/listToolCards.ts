/*
 * Describes the cards of the tools page as data, in the order in which they appear. Three cards
 * are fixed, and the automation card gains a link to the apps when that extension is enabled.
 */
import { BookOpen, Clock, type LucideIcon, Puzzle, Sparkles } from 'lucide-react'
import type { MessageDescriptor } from 'react-intl'
import type { ConfiguredExtension } from '../../core/extensions/extensionConfig'
import { toolsHubMessages as messages } from './messages'

/** Link to a screen. `id` selects the same label as in the sidebar. */
export interface Entry {
  /**
   * Also serves as the React key of the button, so it must be unique within a card.
   */
  id: string
  /**
   * Starts with a slash, which `ToolCard` cuts off to build the button's test id.
   */
  path: string
}

export interface ToolCardContent {
  icon: LucideIcon
  title: MessageDescriptor
  description: MessageDescriptor
  entries: readonly Entry[]
}

/**
 * An extension that is configured but disabled doesn't count.
 */
const hasApps = (extensions: readonly ConfiguredExtension[]) =>
  extensions.some(({ name, enabled }) => name === 'apps' && enabled)

/**
 * `ToolsHub` uses the id of `title` as the React key, so two cards must not share a title message.
 */
export const listToolCards = (
  extensions: readonly ConfiguredExtension[],
): readonly ToolCardContent[] => [
  {
    icon: Sparkles,
    title: messages.skillsTitle,
    description: messages.skillsDescription,
    entries: [{ id: 'skills', path: '/skills' }],
  },
  {
    icon: BookOpen,
    title: messages.recipesTitle,
    description: messages.recipesDescription,
    entries: [{ id: 'recipes', path: '/recipes' }],
  },
  {
    icon: Clock,
    title: messages.automationTitle,
    description: messages.automationDescription,
    entries: [
      { id: 'scheduler', path: '/schedules' },
      ...(hasApps(extensions) ? [{ id: 'apps', path: '/apps' }] : []),
    ],
  },
  {
    icon: Puzzle,
    title: messages.extensionsTitle,
    description: messages.extensionsDescription,
    entries: [{ id: 'extensions', path: '/extensions' }],
  },
]
