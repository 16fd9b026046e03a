/*
 * Configures `TextEditorDialog` for a JSON schema, with a short placeholder, a longer example and
 * a check of the text. Both samples are built as objects and serialised once when the module
 * loads, so they are well-formed JSON. The check returns a message for text that doesn't parse and
 * undefined otherwise.
 */
import { useIntl } from 'react-intl'
import { jsonSchemaEditorMessages as messages } from './messages'
import { TextEditorDialog, type TextEditorProps } from './TextEditorDialog'

/**
 * The name of this constant matters: the shorthand `result` below makes it the property name in
 * both schemas, and it has to match the entry in `required`.
 */
const result = { type: 'string', description: 'The main result' }

const write = (schema: object) => JSON.stringify(schema, null, 2)

const placeholder = write({ type: 'object', properties: { result }, required: ['result'] })

const example = write({
  type: 'object',
  properties: {
    result,
    status: { type: 'string', enum: ['success', 'error'], description: 'Operation status' },
    data: {
      type: 'object',
      properties: { items: { type: 'array', items: { type: 'string' } } },
    },
  },
  required: ['result', 'status'],
})

/**
 * Tests the syntax alone and not whether the text is a schema: `42` passes, while `{type: 1}`
 * fails for its unquoted key.
 */
function isJson(text: string): boolean {
  try {
    JSON.parse(text)
    return true
  } catch {
    return false
  }
}

/** Edits the JSON schema of the agent's final answer. An empty text allows any format. */
export function JsonSchemaEditor(props: TextEditorProps) {
  const { formatMessage } = useIntl()
  return (
    <TextEditorDialog
      {...props}
      texts={messages}
      description={formatMessage(messages.description)}
      placeholder={placeholder}
      example={example}
      findFault={(text) =>
        text.trim() === '' || isJson(text) ? undefined : formatMessage(messages.invalidJson)
      }
      fieldClass="min-h-[400px]"
    />
  )
}
