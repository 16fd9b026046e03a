import {
  CircleUser,
  FolderKanban,
  History,
  Info,
  type LucideIcon,
  MessageCircle,
  Settings,
  SquarePen,
  Wrench,
} from 'lucide-react'
import type { IntlShape, MessageDescriptor } from 'react-intl'
import { navigationMessages as messages } from './messages'

export interface NavItem {
  id: string
  path: string
  icon: LucideIcon
}

export const navItems = {
  home: { id: 'home', path: '/', icon: SquarePen },
  wechat: { id: 'wechat', path: '/wechat', icon: MessageCircle },
  sessions: { id: 'sessions', path: '/sessions', icon: History },
  colab: { id: 'colab', path: '/colab', icon: FolderKanban },
  tools: { id: 'tools', path: '/tools', icon: Wrench },
  settings: { id: 'settings', path: '/settings', icon: Settings },
  account: { id: 'account', path: '/account', icon: CircleUser },
  about: { id: 'about', path: '/about', icon: Info },
} satisfies Record<string, NavItem>

/** Buttons at the top of the sidebar, in their order. */
export const topItems = (hasTeamChat: boolean): NavItem[] => [
  navItems.wechat,
  ...(hasTeamChat ? [navItems.colab] : []),
  navItems.tools,
]

/** Buttons at the bottom of the sidebar, in their order. */
export const bottomItems: readonly NavItem[] = [navItems.account, navItems.settings, navItems.about]

/** Labels by item id. Other lists use them too. */
const labels: Partial<Record<string, MessageDescriptor>> = {
  home: messages.itemHome,
  wechat: messages.itemWeChat,
  sessions: messages.itemSessions,
  colab: messages.itemColab,
  tools: messages.itemTools,
  settings: messages.itemSettings,
  account: messages.itemAccount,
  about: messages.itemAbout,
  skills: messages.itemSkills,
  apps: messages.itemApps,
  scheduler: messages.itemScheduler,
  extensions: messages.itemExtensions,
  recipes: messages.itemRecipes,
}

/** Falls back on the item's own label. */
export function getNavItemLabel({ id, label }: { id: string; label?: string }, intl: IntlShape) {
  const message = labels[id]
  return message ? intl.formatMessage(message) : (label ?? id)
}

export const isActiveItem = ({ id, path }: NavItem, pathname: string) =>
  pathname === path || (id === 'account' && pathname === '/aqo-account')
