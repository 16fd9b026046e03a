import { defineMessage, defineMessages, type MessageValue } from 'react-intl'

export const memoryPanelMessages = {
  ...defineMessages({
    accept: { id: 'memoryPanel.accept', defaultMessage: 'Accept' },
    cancel: { id: 'memoryPanel.cancel', defaultMessage: 'Cancel' },
    confirmDelete: { id: 'memoryPanel.confirmDelete', defaultMessage: 'Click again to delete' },
    delete: { id: 'memoryPanel.delete', defaultMessage: 'Delete' },
    deleteCategory: { id: 'memoryPanel.deleteCategory', defaultMessage: 'Delete category' },
    description: {
      id: 'memoryPanel.description',
      defaultMessage:
        'Injected at the start of every session. Large archives are injected as an index — Qem reads the full text only when the task needs it.',
    },
    discard: { id: 'memoryPanel.discard', defaultMessage: 'Discard' },
    edit: { id: 'memoryPanel.edit', defaultMessage: 'Edit' },
    empty: { id: 'memoryPanel.empty', defaultMessage: 'Nothing remembered yet.' },
    emptyEntry: { id: 'memoryPanel.emptyEntry', defaultMessage: '(empty entry)' },
    emptyHint: {
      id: 'memoryPanel.emptyHint',
      defaultMessage: 'Tell Qem “remember this: …” in a chat and it will show up here.',
    },
    global: { id: 'memoryPanel.global', defaultMessage: 'Global' },
    hoxNotice: {
      id: 'memoryPanel.hoxNotice',
      defaultMessage:
        'HOX mode: these memories live on this machine. The current session runs on your HOX workbench, so they are not injected here.',
    },
    indexed: {
      id: 'memoryPanel.indexed',
      defaultMessage: 'Indexed: only the newest 8 entries are injected',
    },
    local: { id: 'memoryPanel.local', defaultMessage: 'This project' },
    pendingHint: {
      id: 'memoryPanel.pendingHint',
      defaultMessage: 'Nothing here takes effect until you accept it.',
    },
    save: { id: 'memoryPanel.save', defaultMessage: 'Save' },
    tagsLabel: { id: 'memoryPanel.tagsLabel', defaultMessage: 'Tags' },
    title: { id: 'memoryPanel.title', defaultMessage: 'What Qem remembers' },
  }),
  charsUnit: defineMessage<{ chars: MessageValue }>({
    id: 'memoryPanel.charsUnit',
    defaultMessage: '{chars} characters',
  }),
  entriesUnit: defineMessage<{ entries: MessageValue }>({
    id: 'memoryPanel.entriesUnit',
    defaultMessage: '{entries} entries',
  }),
  pending: defineMessage<{ count: MessageValue }>({
    id: 'memoryPanel.pending',
    defaultMessage: 'Waiting for your OK ({count})',
  }),
  saveFailed: defineMessage<{ detail: MessageValue }>({
    id: 'memoryPanel.saveFailed',
    defaultMessage: 'Could not save: {detail}',
  }),
  summary: defineMessage<{ categories: MessageValue; entries: MessageValue; chars: MessageValue }>({
    id: 'memoryPanel.summary',
    defaultMessage: '{categories} categories · {entries} entries · {chars} characters',
  }),
}
