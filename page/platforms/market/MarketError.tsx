import { ErrorText } from '../../ui/ErrorText'

/** What has failed may have been started further down. */
const bringIntoView = (element: Element | null) => element?.scrollIntoView({ block: 'nearest' })

/** Why the last thing that was tried here has failed. */
export const MarketError = ({ error }: { error?: string }) =>
  error && <ErrorText ref={bringIntoView}>{error}</ErrorText>
