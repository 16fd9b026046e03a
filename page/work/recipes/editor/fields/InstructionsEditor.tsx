/*
 * Configures `TextEditorDialog` for a recipe's instructions. The caller's props, such as the open
 * state, the value and the callbacks, pass straight through. They are spread first, so the texts,
 * the example and the field height set here take precedence.
 */
import { useIntl } from 'react-intl'
import { instructionsEditorMessages as messages } from './messages'
import { TextEditorDialog, type TextEditorProps } from './TextEditorDialog'

/**
 * The double braces are plain text here, since a template literal replaces only `${...}`.
 * `{{task_type}}` therefore reaches the dialog unchanged, as a sample of the placeholder syntax.
 */
const example = `You are an assistant who writes clear reports for busy readers. Your task: {{task_type}}

Work in these steps:
1. Read the material: {{input_data}}
2. Analyse it by this method: {{methodology}}
3. Note what is certain, what is likely and what is missing.
4. Write the report.

Requirements:
- Begin with the answer, then give the reasons.
- Give the source of every number.
- Explain each technical term where it first appears.
- Say openly what you could not find out.

Sections of the report:
- Summary
- Findings
- Open questions
- Next steps

Use the {{parameter_name}} syntax for values that the user provides.`

/** Edits the instructions for the agent, which aren't shown in the chat. */
export function InstructionsEditor(props: TextEditorProps) {
  const { formatMessage } = useIntl()
  return (
    <TextEditorDialog
      {...props}
      texts={messages}
      description={formatMessage(messages.syntaxHelp, {
        code: <code key="code">{'{{parameter_name}}'}</code>,
      })}
      placeholder={formatMessage(messages.placeholder)}
      example={example}
      fieldClass="min-h-[500px]"
    />
  )
}
