/*
 * Holds the react-intl texts for the parameter, activity, JSON schema and instructions inputs of
 * the recipe editor. Each entry pairs an id for looking up a translation with the English text to
 * fall back on. Texts without values are grouped in defineMessages, while those with a placeholder
 * use defineMessage with a type that names the value to pass. Spreading the first kind into an
 * object with the second lets callers take both from one constant.
 */
import { defineMessage, defineMessages, type MessageValue } from 'react-intl'

/**
 * The options texts describe a list edited as lines: the placeholder contains line breaks, so it
 * shows three choices on three lines. The key in deleteParameter is inserted at formatting time,
 * so a parameter named city gives "Delete parameter: city".
 */
export const parameterInputMessages = {
  ...defineMessages({
    defaultValue: { id: 'parameterInput.defaultValue', defaultMessage: 'Default Value' },
    defaultValuePlaceholder: {
      id: 'parameterInput.defaultValuePlaceholder',
      defaultMessage: 'Enter default value',
    },
    description: { id: 'parameterInput.description', defaultMessage: 'description' },
    descriptionHelp: {
      id: 'parameterInput.descriptionHelp',
      defaultMessage: 'This is the message the end-user will see.',
    },
    descriptionPlaceholder: {
      id: 'parameterInput.descriptionPlaceholder',
      defaultMessage: 'E.g., "Enter the name for the new component"',
    },
    inputType: { id: 'parameterInput.inputType', defaultMessage: 'Input Type' },
    optional: { id: 'parameterInput.optional', defaultMessage: 'Optional' },
    optionsHelp: {
      id: 'parameterInput.optionsHelp',
      defaultMessage: 'Enter each option on a new line. These will be shown as dropdown choices.',
    },
    optionsLabel: { id: 'parameterInput.optionsLabel', defaultMessage: 'Options (one per line)' },
    optionsPlaceholder: {
      id: 'parameterInput.optionsPlaceholder',
      defaultMessage: 'Option 1\nOption 2\nOption 3',
    },
    required: { id: 'parameterInput.required', defaultMessage: 'Required' },
    requirement: { id: 'parameterInput.requirement', defaultMessage: 'Requirement' },
    typeBoolean: { id: 'parameterInput.typeBoolean', defaultMessage: 'Boolean' },
    typeNumber: { id: 'parameterInput.typeNumber', defaultMessage: 'Number' },
    typeSelect: { id: 'parameterInput.typeSelect', defaultMessage: 'Select' },
    typeString: { id: 'parameterInput.typeString', defaultMessage: 'String' },
    unused: { id: 'parameterInput.unused', defaultMessage: 'Unused' },
    unusedWarningTitle: {
      id: 'parameterInput.unusedWarningTitle',
      defaultMessage:
        'This parameter is not used in the instructions or prompt. It will be available for manual input but may not be needed.',
    },
  }),
  deleteParameter: defineMessage<{ key: MessageValue }>({
    id: 'parameterInput.deleteParameter',
    defaultMessage: 'Delete parameter: {key}',
  }),
}

/**
 * The separate texts for the message and the buttons match how activities.ts splits one stored
 * list. For ['message:Hi', 'Go'], the message is Hi and the only button is Go.
 */
export const recipeActivityEditorMessages = defineMessages({
  activitiesDescription: {
    id: 'recipeActivityEditor.activitiesDescription',
    defaultMessage:
      'The top-line prompts and activity buttons that will display in the recipe chat window.',
  },
  activitiesLabel: { id: 'recipeActivityEditor.activitiesLabel', defaultMessage: 'Activities' },
  activityButtonsDescription: {
    id: 'recipeActivityEditor.activityButtonsDescription',
    defaultMessage:
      'Clickable buttons that will appear below the message to help users interact with your recipe.',
  },
  activityButtonsLabel: {
    id: 'recipeActivityEditor.activityButtonsLabel',
    defaultMessage: 'Activity Buttons',
  },
  addActivity: { id: 'recipeActivityEditor.addActivity', defaultMessage: 'Add activity' },
  addNewActivityPlaceholder: {
    id: 'recipeActivityEditor.addNewActivityPlaceholder',
    defaultMessage: 'Add new activity...',
  },
  messageDescription: {
    id: 'recipeActivityEditor.messageDescription',
    defaultMessage:
      'A formatted message that will appear at the top of the recipe. Supports markdown formatting.',
  },
  messageLabel: { id: 'recipeActivityEditor.messageLabel', defaultMessage: 'Message' },
  messagePlaceholder: {
    id: 'recipeActivityEditor.messagePlaceholder',
    defaultMessage:
      'Enter a user facing introduction message for your recipe (supports **bold**, *italic*, `code`, etc.)',
  },
})

/**
 * Contains the title, label, insertExample, cancel and save keys that the texts of
 * TextEditorDialog require, so the whole object can be passed there. Renaming one of these keys
 * would break that fit. The description and invalidJson are not part of texts: the dialog takes a
 * description as a node of its own, and a fault as an already formatted string from findFault.
 */
export const jsonSchemaEditorMessages = defineMessages({
  cancel: { id: 'jsonSchemaEditor.cancel', defaultMessage: 'Cancel' },
  description: {
    id: 'jsonSchemaEditor.description',
    defaultMessage: "Define the expected structure of the AI's response using JSON Schema format",
  },
  insertExample: { id: 'jsonSchemaEditor.insertExample', defaultMessage: 'Insert Example' },
  invalidJson: { id: 'jsonSchemaEditor.invalidJson', defaultMessage: 'Invalid JSON format' },
  label: { id: 'jsonSchemaEditor.label', defaultMessage: 'Response JSON Schema' },
  save: { id: 'jsonSchemaEditor.save', defaultMessage: 'Save Schema' },
  title: { id: 'jsonSchemaEditor.title', defaultMessage: 'JSON Schema Editor' },
})

/**
 * Has the same five keys for TextEditorDialog as the JSON schema texts. In syntaxHelp, the sample
 * placeholder is passed in as code, because double braces written directly in the message would be
 * parsed as message syntax. Passing a value also lets the caller supply formatted content instead
 * of plain text.
 */
export const instructionsEditorMessages = {
  ...defineMessages({
    cancel: { id: 'instructionsEditor.cancel', defaultMessage: 'Cancel' },
    insertExample: { id: 'instructionsEditor.insertExample', defaultMessage: 'Insert Example' },
    label: { id: 'instructionsEditor.label', defaultMessage: 'Instructions' },
    placeholder: {
      id: 'instructionsEditor.placeholder',
      defaultMessage: 'Detailed instructions for the AI, hidden from the user',
    },
    save: { id: 'instructionsEditor.save', defaultMessage: 'Save Instructions' },
    title: { id: 'instructionsEditor.title', defaultMessage: 'Instructions Editor' },
  }),
  syntaxHelp: defineMessage<{ code: MessageValue }>({
    id: 'instructionsEditor.syntaxHelp',
    defaultMessage: 'Use {code} syntax to define parameters that users can fill in',
  }),
}
