import type { ReactNode } from 'react'
import { Card, CardContentSlot, CardDescriptionSlot, CardHeaderSlot, CardTitleSlot } from './Card'

interface Props {
  id?: string
  title: ReactNode
  description?: ReactNode
  /** Shown to the right of the title. */
  action?: ReactNode
  children?: ReactNode
}

/** Card of the settings with a title, a description and controls. */
export const TitledCard = ({ id, title, description, action, children }: Props) => (
  <Card id={id}>
    <CardHeaderSlot>
      <CardTitleSlot>
        <h2>{title}</h2>
      </CardTitleSlot>
      {description && <CardDescriptionSlot>{description}</CardDescriptionSlot>}
      {action}
    </CardHeaderSlot>
    {children && <CardContentSlot className="px-4">{children}</CardContentSlot>}
  </Card>
)
