/*
 * Fills the window with the about section, next to a column that receives the close callback. It
 * has no state of its own: scrollToSection is handed on to AboutSection, and one translated title
 * serves both the column and the content.
 */
import { useIntl } from 'react-intl'
import { ScreenColumn, ScreenContent, wholeWindow } from '../../shell/layout/wholeWindowScreens'
import { AboutSection } from './AboutSection'
import { aboutPageMessages } from './messages'

interface Props {
  onClose: () => void
  /** Scrolls to the updates if this is "update". */
  scrollToSection?: string
}

export function AboutOverlay({ onClose, scrollToSection }: Props) {
  const { formatMessage } = useIntl()
  const title = formatMessage(aboutPageMessages.title)
  return (
    <div className={wholeWindow}>
      <ScreenColumn label={title} onClose={onClose} />
      <ScreenContent title={title}>
        <AboutSection scrollToSection={scrollToSection} />
      </ScreenContent>
    </div>
  )
}
