import type { IntlShape } from 'react-intl'
import { loadAqoMarketCatalog } from '../../../../core/aqo/marketCatalog'
import { listConfigExtensions } from '../../../../core/extensions/configuredExtensions'
import { hoxToolGroups, isHoxAdapterExtension } from '../../../../core/hox/toolGroups'
import type { MentionItem } from '../mentionItem'
import { mentionPopoverMessages as messages } from '../messages'

const longestDescription = 60

/** The user goes on writing after it, whether or not a translation ends in a blank. */
const asBeginning = (text: string) => `${text.trimEnd()} `

/** The skills that run on the Aqo platform, for users who are signed in there. */
export async function listAqoSkillItems({ formatMessage }: IntlShape): Promise<MentionItem[]> {
  const [isSignedIn, catalog] = await Promise.all([
    hostBridge.aqoGetStatus().then(
      ({ loggedIn }) => loggedIn,
      () => false,
    ),
    loadAqoMarketCatalog(),
  ])
  if (!isSignedIn || !catalog) return []
  return catalog.skills.map(({ name, desc }) => ({
    itemType: 'Skill',
    name: `aqo:${name}`,
    relativePath: '',
    extra: `AQO · ${desc.slice(0, longestDescription)}`,
    insertText: asBeginning(formatMessage(messages.aqoSkillInsert, { name })),
  }))
}

/** What the Hox adapter can do, where it is installed. */
export async function listHoxToolItems({ formatMessage }: IntlShape): Promise<MentionItem[]> {
  const extensions = await listConfigExtensions().then(
    (configured) => configured.extensions,
    () => [],
  )
  if (!extensions.some(isHoxAdapterExtension)) return []
  return hoxToolGroups.map(({ slug, label, tools }) => ({
    itemType: 'Skill',
    name: `hox:${slug}`,
    relativePath: '',
    extra: `HOX · ${tools.join(', ')}`,
    insertText: asBeginning(
      formatMessage(messages.hoxToolInsert, { tool: tools[0], label: formatMessage(label) }),
    ),
  }))
}
