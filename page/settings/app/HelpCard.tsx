import { useIntl } from 'react-intl'
import * as buildSettings from '../../../bridge/buildSettings'
import { Button } from '../../ui/Button'
import { TitledCard } from '../../ui/TitledCard'
import { helpMessages as messages } from './messages'

/** The maker's contact form, with the subject filled in. */
const contactForm = `${buildSettings.productSite}/contact?${[
  'request_type=%E6%8F%90%E4%BA%A4%E9%A1%B9%E7%9B%AE%E9%9C%80%E6%B1%82',
  'product_line=QEM%20%E6%A1%8C%E9%9D%A2%E6%99%BA%E8%83%BD%E4%BD%93',
  'campaign_code=www_home_consult',
  'src=www_home',
].join('&')}`

export function HelpCard() {
  const { formatMessage } = useIntl()
  return (
    <TitledCard
      title={formatMessage(messages.helpTitle)}
      description={formatMessage(messages.helpDescription)}
    >
      <div className="flex flex-wrap gap-2">
        {[messages.helpReportBug, messages.helpRequestFeature].map((label) => (
          // The host opens the link in the browser.
          <Button
            key={label.id}
            variant="outline"
            size="sm"
            onClick={() => window.open(contactForm)}
          >
            {formatMessage(label)}
          </Button>
        ))}
      </div>
    </TitledCard>
  )
}
