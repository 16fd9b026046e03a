import { useIntl } from 'react-intl'
import { toolCallWithResponseMessages as messages } from '../messages'
import { ExpandableSection } from './ExpandableSection'
import { ToolArgumentsView } from './ToolArgumentsView'

interface Props {
  args: Record<string, unknown>
  isStartExpanded: boolean
  isComplete: boolean
}

export function ToolDetailsSection({ args, ...expansion }: Props) {
  const { formatMessage } = useIntl()
  return (
    <ExpandableSection label={formatMessage(messages.toolDetails)} labelClassName="" {...expansion}>
      <ToolArgumentsView args={args} />
    </ExpandableSection>
  )
}
