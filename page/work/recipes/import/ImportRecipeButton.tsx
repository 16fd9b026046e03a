import { Download } from 'lucide-react'
import { useIntl } from 'react-intl'
import { Button } from '../../../ui/Button'
import { importRecipeFormMessages as messages } from './messages'

export const ImportRecipeButton = ({ onClick }: { onClick: () => void }) => (
  <Button size="sm" onClick={onClick}>
    <Download />
    {useIntl().formatMessage(messages.importRecipeButton)}
  </Button>
)
