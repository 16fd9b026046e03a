import { defineMessage, defineMessages, type MessageValue } from 'react-intl'

export const mentionPopoverMessages = {
  ...defineMessages({
    loadingCommands: {
      id: 'mentionPopover.loadingCommands',
      defaultMessage: 'Loading commands...',
    },
    scanningFiles: { id: 'mentionPopover.scanningFiles', defaultMessage: 'Scanning files...' },
  }),
  aqoSkillInsert: defineMessage<{ name: MessageValue }>({
    id: 'mentionPopover.aqoSkillInsert',
    defaultMessage:
      'Run the AQO server-side skill "{name}" via the aqo-mcp skill_run tool. Input: ',
  }),
  hoxToolInsert: defineMessage<{ tool: MessageValue; label: MessageValue }>({
    id: 'mentionPopover.hoxToolInsert',
    defaultMessage: 'Call the hox-mcp tool {tool} — {label}. ',
  }),
  itemsFound: defineMessage<{ count: MessageValue }>({
    id: 'mentionPopover.itemsFound',
    defaultMessage: '{count, plural, one {# item} other {# items}} found',
  }),
  noCommandsFound: defineMessage<{ query: MessageValue }>({
    id: 'mentionPopover.noCommandsFound',
    defaultMessage: 'No commands found matching "{query}"',
  }),
  noItemsFound: defineMessage<{ query: MessageValue }>({
    id: 'mentionPopover.noItemsFound',
    defaultMessage: 'No items found matching "{query}"',
  }),
}
