import type { IntlShape } from 'react-intl'
import { loadAqoMarketCatalog } from '../../../../core/aqo/marketCatalog'
import { listConfigExtensions } from '../../../../core/extensions/configuredExtensions'
import { hoxToolGroups, isHoxAdapterExtension } from '../../../../core/hox/toolGroups'
import { cut } from '../../../../core/shorten'
import type { MentionItem } from '../mentionItem'
import { mentionPopoverMessages as messages } from '../messages'

const maxDescriptionLength = 60

/** Ends the text with exactly one blank, so that the user can go on typing. */
const endWithBlank = (text: string) => `${text.trimEnd()} `

/** Skills of the Aqo platform. Empty unless the user is signed in there. */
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
    extra: `AQO · ${cut(desc, maxDescriptionLength)}`,
    insertText: endWithBlank(formatMessage(messages.aqoSkillInsert, { name })),
  }))
}

/** Tools of the Hox adapter. Empty unless it is installed. */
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
    insertText: endWithBlank(
      formatMessage(messages.hoxToolInsert, { tool: tools[0], label: formatMessage(label) }),
    ),
  }))
}
