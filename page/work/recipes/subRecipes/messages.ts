/*
 * Defines the ids and default English texts of the sub-recipe list, its two dialogs and the
 * key-value editor, with one exported object for each. Components give a descriptor to
 * formatMessage or hand it on as a prop. Plain texts are grouped in defineMessages, while a text
 * with a placeholder has its own defineMessage, whose type parameter names the value to supply. An
 * id consists of the object's prefix and the key, as in 'keyValueEditor.addValue'. Translations
 * are looked up by id, so a changed id no longer finds its translation and falls back to the
 * default text.
 */
import { defineMessage, defineMessages, type MessageValue } from 'react-intl'

/**
 * Shared by SubRecipeEditor, which uses the heading, the two buttons and the duplicate-name error,
 * and SubRecipeCard, which uses the rest. The card takes the edit and delete texts as React keys
 * too, so they must differ from each other in a translation as well. `preconfiguredValues` ends in
 * a colon because the pairs follow it on the same line; the dialogs have a text of their own
 * without one, for use as a heading.
 */
export const subRecipeEditorMessages = {
  ...defineMessages({
    addExisting: { id: 'subRecipeEditor.addExisting', defaultMessage: 'Add Existing' },
    createNew: { id: 'subRecipeEditor.createNew', defaultMessage: 'Create New Subrecipe' },
    description: {
      id: 'subRecipeEditor.description',
      defaultMessage:
        'Subrecipes are recipes that can be called as tools during execution. They enable multi-step workflows and reusable components.',
    },
    duplicateName: { id: 'subRecipeEditor.duplicateName', defaultMessage: 'Duplicate Name' },
    label: { id: 'subRecipeEditor.label', defaultMessage: 'Subrecipes' },
    preconfiguredValues: {
      id: 'subRecipeEditor.preconfiguredValues',
      defaultMessage: 'Pre-configured values:',
    },
    sequential: { id: 'subRecipeEditor.sequential', defaultMessage: 'Sequential' },
  }),
  deleteSubrecipe: defineMessage<{ name: MessageValue }>({
    id: 'subRecipeEditor.deleteSubrecipe',
    defaultMessage: 'Delete subrecipe {name}',
  }),
  duplicateNameMsg: defineMessage<{ name: MessageValue }>({
    id: 'subRecipeEditor.duplicateNameMsg',
    defaultMessage: 'A subrecipe named "{name}" already exists. Please use a unique name.',
  }),
  editSubrecipe: defineMessage<{ name: MessageValue }>({
    id: 'subRecipeEditor.editSubrecipe',
    defaultMessage: 'Edit subrecipe {name}',
  }),
}

/**
 * Passed as a whole to SubRecipeDialogLayout as `texts`, so the keys which that prop lists can't
 * be renamed here alone. The dialog has two modes: when adding, `addTitle` is both the title and
 * the text of the submit button; when editing, these are `configureTitle` and `apply`.
 * `invalidFileMsg` names the endings that the browse function in SubRecipeModal accepts, so the
 * text and that test have to change together.
 */
export const subRecipeModalMessages = defineMessages({
  addTitle: { id: 'subRecipeModal.addTitle', defaultMessage: 'Add Subrecipe' },
  apply: { id: 'subRecipeModal.apply', defaultMessage: 'Apply' },
  browse: { id: 'subRecipeModal.browse', defaultMessage: 'Browse' },
  cancel: { id: 'subRecipeModal.cancel', defaultMessage: 'Cancel' },
  closeModal: { id: 'subRecipeModal.closeModal', defaultMessage: 'Close subrecipe modal' },
  configureTitle: { id: 'subRecipeModal.configureTitle', defaultMessage: 'Configure Subrecipe' },
  descriptionLabel: { id: 'subRecipeModal.descriptionLabel', defaultMessage: 'Description' },
  descriptionPlaceholder: {
    id: 'subRecipeModal.descriptionPlaceholder',
    defaultMessage: 'Optional description of what this subrecipe does...',
  },
  invalidFile: { id: 'subRecipeModal.invalidFile', defaultMessage: 'Invalid File' },
  invalidFileMsg: {
    id: 'subRecipeModal.invalidFileMsg',
    defaultMessage: 'Please select a YAML file (.yaml or .yml).',
  },
  nameHint: {
    id: 'subRecipeModal.nameHint',
    defaultMessage: 'Unique identifier used to generate the tool name',
  },
  nameLabel: { id: 'subRecipeModal.nameLabel', defaultMessage: 'Name' },
  namePlaceholder: { id: 'subRecipeModal.namePlaceholder', defaultMessage: 'e.g., security_scan' },
  pathHint: {
    id: 'subRecipeModal.pathHint',
    defaultMessage: 'Browse for an existing recipe file or enter a path manually',
  },
  pathLabel: { id: 'subRecipeModal.pathLabel', defaultMessage: 'Path' },
  pathPlaceholder: {
    id: 'subRecipeModal.pathPlaceholder',
    defaultMessage: 'e.g., ./subrecipes/security-analysis.yaml',
  },
  preconfiguredValues: {
    id: 'subRecipeModal.preconfiguredValues',
    defaultMessage: 'Pre-configured Values',
  },
  preconfiguredValuesHint: {
    id: 'subRecipeModal.preconfiguredValuesHint',
    defaultMessage: 'Optional parameter values that are always passed to the subrecipe',
  },
  sequentialHint: {
    id: 'subRecipeModal.sequentialHint',
    defaultMessage: '(Forces sequential execution of multiple subrecipe instances)',
  },
  sequentialLabel: {
    id: 'subRecipeModal.sequentialLabel',
    defaultMessage: 'Sequential when repeated',
  },
  subtitle: {
    id: 'subRecipeModal.subtitle',
    defaultMessage: 'Configure a subrecipe that can be called as a tool during recipe execution',
  },
})

/**
 * Also passed as a whole to SubRecipeDialogLayout. Keys shared with the object above have ids of
 * their own, so the wording can differ, as it does in `sequentialHint`. Two descriptions must be
 * kept apart: the recipe description is saved in the new recipe, while the tool description
 * belongs to the draft of the entry that refers to it. `creating` replaces `createAndAdd` on the
 * button during a save. In `saveFailedMsg` the error text comes last: 'disk full' gives 'Failed to
 * save subrecipe: disk full'.
 */
export const createSubRecipeInlineMessages = {
  ...defineMessages({
    cancel: { id: 'createSubRecipeInline.cancel', defaultMessage: 'Cancel' },
    closeModal: {
      id: 'createSubRecipeInline.closeModal',
      defaultMessage: 'Close create subrecipe modal',
    },
    createAndAdd: {
      id: 'createSubRecipeInline.createAndAdd',
      defaultMessage: 'Create & Add Subrecipe',
    },
    createdSuccess: {
      id: 'createSubRecipeInline.createdSuccess',
      defaultMessage: 'Subrecipe created successfully',
    },
    creating: { id: 'createSubRecipeInline.creating', defaultMessage: 'Creating...' },
    duplicateName: { id: 'createSubRecipeInline.duplicateName', defaultMessage: 'Duplicate Name' },
    instructionsLabel: {
      id: 'createSubRecipeInline.instructionsLabel',
      defaultMessage: 'Instructions',
    },
    instructionsPlaceholder: {
      id: 'createSubRecipeInline.instructionsPlaceholder',
      defaultMessage: 'Instructions for the AI when this subrecipe is called...',
    },
    nameHint: {
      id: 'createSubRecipeInline.nameHint',
      defaultMessage: 'Unique identifier used to generate the tool name',
    },
    nameLabel: { id: 'createSubRecipeInline.nameLabel', defaultMessage: 'Name' },
    namePlaceholder: {
      id: 'createSubRecipeInline.namePlaceholder',
      defaultMessage: 'e.g., security_scan',
    },
    preconfiguredValues: {
      id: 'createSubRecipeInline.preconfiguredValues',
      defaultMessage: 'Pre-configured Values',
    },
    preconfiguredValuesHint: {
      id: 'createSubRecipeInline.preconfiguredValuesHint',
      defaultMessage: 'Optional parameter values that are always passed to the subrecipe',
    },
    recipeDescriptionLabel: {
      id: 'createSubRecipeInline.recipeDescriptionLabel',
      defaultMessage: 'Recipe Description',
    },
    recipeDescriptionPlaceholder: {
      id: 'createSubRecipeInline.recipeDescriptionPlaceholder',
      defaultMessage: 'What this recipe does when executed',
    },
    recipeTitleLabel: {
      id: 'createSubRecipeInline.recipeTitleLabel',
      defaultMessage: 'Recipe Title',
    },
    recipeTitlePlaceholder: {
      id: 'createSubRecipeInline.recipeTitlePlaceholder',
      defaultMessage: 'e.g., Security Analysis Tool',
    },
    saveFailed: { id: 'createSubRecipeInline.saveFailed', defaultMessage: 'Save Failed' },
    sequentialHint: {
      id: 'createSubRecipeInline.sequentialHint',
      defaultMessage: '(Forces sequential execution of multiple instances)',
    },
    sequentialLabel: {
      id: 'createSubRecipeInline.sequentialLabel',
      defaultMessage: 'Sequential when repeated',
    },
    subtitle: {
      id: 'createSubRecipeInline.subtitle',
      defaultMessage: 'Create a simple recipe to use as a callable tool in your main recipe',
    },
    title: { id: 'createSubRecipeInline.title', defaultMessage: 'Create New Subrecipe' },
    toolDescriptionLabel: {
      id: 'createSubRecipeInline.toolDescriptionLabel',
      defaultMessage: 'Tool Description',
    },
    toolDescriptionPlaceholder: {
      id: 'createSubRecipeInline.toolDescriptionPlaceholder',
      defaultMessage: 'Optional description shown when this is called as a tool',
    },
  }),
  duplicateNameMsg: defineMessage<{ name: MessageValue }>({
    id: 'createSubRecipeInline.duplicateNameMsg',
    defaultMessage: 'A subrecipe named "{name}" already exists. Please use a unique name.',
  }),
  saveFailedMsg: defineMessage<{ error: MessageValue }>({
    id: 'createSubRecipeInline.saveFailedMsg',
    defaultMessage: 'Failed to save subrecipe: {error}',
  }),
}

/**
 * The two default placeholders also serve as the accessible names of the input fields, unless the
 * caller of KeyValueEditor passes its own. `addValue` and `removeValue` name buttons that show
 * only an icon; the second includes the key, so that the rows can be told apart: 'size' gives
 * 'Remove pre-configured value size'. The test of the editor finds the name field and that button
 * by these English texts, so a new wording has to be repeated there.
 */
export const keyValueEditorMessages = {
  ...defineMessages({
    addValue: { id: 'keyValueEditor.addValue', defaultMessage: 'Add pre-configured value' },
    defaultKeyPlaceholder: {
      id: 'keyValueEditor.defaultKeyPlaceholder',
      defaultMessage: 'Parameter name...',
    },
    defaultValuePlaceholder: {
      id: 'keyValueEditor.defaultValuePlaceholder',
      defaultMessage: 'Parameter value...',
    },
  }),
  removeValue: defineMessage<{ key: MessageValue }>({
    id: 'keyValueEditor.removeValue',
    defaultMessage: 'Remove pre-configured value {key}',
  }),
}
