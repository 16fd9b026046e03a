/*
 * Collects the annotator's texts for react-intl in one flat object. Texts without values are
 * defined together and spread into it; `width` is defined by itself because it takes a value,
 * which its type parameter names for the type checker.
 */
import { defineMessage, defineMessages, type MessageValue } from 'react-intl'

/**
 * The ids share the prefix `annotate.` and otherwise match their keys, so a renamed key needs its
 * id, and any translation stored under it, changed as well. For `n` = 6 the last text reads "Line
 * width 6".
 */
export const annotateMessages = {
  ...defineMessages({
    arrow: { id: 'annotate.arrow', defaultMessage: 'Arrow' },
    cancel: { id: 'annotate.cancel', defaultMessage: 'Cancel' },
    clear: { id: 'annotate.clear', defaultMessage: 'Clear' },
    confirm: { id: 'annotate.confirm', defaultMessage: 'Confirm' },
    ellipse: { id: 'annotate.ellipse', defaultMessage: 'Ellipse' },
    hint: {
      id: 'annotate.hint',
      defaultMessage:
        'Drag to draw · Esc to cancel · Ctrl/Cmd+Z to undo · Ctrl/Cmd+Enter to confirm',
    },
    loadFailed: {
      id: 'annotate.loadFailed',
      defaultMessage: 'Could not load the screenshot. Please capture again.',
    },
    mosaic: { id: 'annotate.mosaic', defaultMessage: 'Mosaic' },
    pen: { id: 'annotate.pen', defaultMessage: 'Pen' },
    rect: { id: 'annotate.rect', defaultMessage: 'Rectangle' },
    redo: { id: 'annotate.redo', defaultMessage: 'Redo' },
    text: { id: 'annotate.text', defaultMessage: 'Text' },
    textPlaceholder: {
      id: 'annotate.textPlaceholder',
      defaultMessage: 'Type text, Enter to confirm',
    },
    title: { id: 'annotate.title', defaultMessage: 'Annotate screenshot' },
    undo: { id: 'annotate.undo', defaultMessage: 'Undo' },
  }),
  width: defineMessage<{ n: MessageValue }>({
    id: 'annotate.width',
    defaultMessage: 'Line width {n}',
  }),
}
