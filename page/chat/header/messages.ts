/*
 * Collects the texts of the session header, its menu and its dialogs as descriptors that
 * react-intl formats where they are shown. Texts without placeholders are defined together. The
 * failure messages are defined one by one, each with a type that names the `error` value it needs.
 * All of them end up in one flat object, so that other modules can pick a message by its key or
 * build tables from them, such as one from a kind of data to its title.
 */
import { defineMessage, defineMessages, type MessageValue } from 'react-intl'

/**
 * The ids are the lookup keys for translations: if an id has none, react-intl falls back to
 * `defaultMessage`. `RenameDialog` spreads the whole object into the texts of its name dialog, so
 * a key such as `cancel` or `saving` may be needed there even if no component of the header names
 * it. In the failure messages, `{error}` is replaced by the reason: 'The disk is full' gives
 * 'Failed to rename session: The disk is full'. The tests find buttons, menu items and toasts by
 * the English texts, so a new wording has to be changed there too.
 */
export const sessionActionsHeaderMessages = {
  ...defineMessages({
    actionsLabel: { id: 'sessionActionsHeader.actionsLabel', defaultMessage: 'Session actions' },
    cancel: { id: 'sessionActionsHeader.cancel', defaultMessage: 'Cancel' },
    close: { id: 'sessionActionsHeader.close', defaultMessage: 'Close' },
    copiedJson: { id: 'sessionActionsHeader.copiedJson', defaultMessage: 'Session JSON copied' },
    copiedModelInteractions: {
      id: 'sessionActionsHeader.copiedModelInteractions',
      defaultMessage: 'Recent model interactions copied',
    },
    copiedText: { id: 'sessionActionsHeader.copiedText', defaultMessage: 'Text copied' },
    copyJson: { id: 'sessionActionsHeader.copyJson', defaultMessage: 'Copy JSON' },
    copyText: { id: 'sessionActionsHeader.copyText', defaultMessage: 'Copy text' },
    duplicateSession: {
      id: 'sessionActionsHeader.duplicateSession',
      defaultMessage: 'Duplicate session',
    },
    duplicated: { id: 'sessionActionsHeader.duplicated', defaultMessage: 'Session duplicated' },
    fullTextTitle: { id: 'sessionActionsHeader.fullTextTitle', defaultMessage: 'Text value' },
    jsonTitle: { id: 'sessionActionsHeader.jsonTitle', defaultMessage: 'Session JSON' },
    loadingJson: { id: 'sessionActionsHeader.loadingJson', defaultMessage: 'Loading JSON...' },
    modelInteractionsTitle: {
      id: 'sessionActionsHeader.modelInteractionsTitle',
      defaultMessage: 'Recent model interactions',
    },
    renamePlaceholder: {
      id: 'sessionActionsHeader.renamePlaceholder',
      defaultMessage: 'Enter session name',
    },
    renameSession: { id: 'sessionActionsHeader.renameSession', defaultMessage: 'Rename session' },
    renameTitle: { id: 'sessionActionsHeader.renameTitle', defaultMessage: 'Rename Session' },
    renamed: { id: 'sessionActionsHeader.renamed', defaultMessage: 'Session renamed' },
    save: { id: 'sessionActionsHeader.save', defaultMessage: 'Save' },
    saving: { id: 'sessionActionsHeader.saving', defaultMessage: 'Saving...' },
    viewJson: { id: 'sessionActionsHeader.viewJson', defaultMessage: 'View session JSON' },
    viewModelInteractions: {
      id: 'sessionActionsHeader.viewModelInteractions',
      defaultMessage: 'View recent model interactions',
    },
  }),
  duplicateFailed: defineMessage<{ error: MessageValue }>({
    id: 'sessionActionsHeader.duplicateFailed',
    defaultMessage: 'Failed to duplicate session: {error}',
  }),
  jsonFailed: defineMessage<{ error: MessageValue }>({
    id: 'sessionActionsHeader.jsonFailed',
    defaultMessage: 'Failed to load session JSON: {error}',
  }),
  modelInteractionsFailed: defineMessage<{ error: MessageValue }>({
    id: 'sessionActionsHeader.modelInteractionsFailed',
    defaultMessage: 'Failed to load model interactions: {error}',
  }),
  renameFailed: defineMessage<{ error: MessageValue }>({
    id: 'sessionActionsHeader.renameFailed',
    defaultMessage: 'Failed to rename session: {error}',
  }),
}
