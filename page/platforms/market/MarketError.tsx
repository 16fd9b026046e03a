import { ErrorText } from '../../ui/ErrorText'
import { bringIntoView } from '../bringIntoView'

/** Why the last action in the market has failed. */
export const MarketError = ({ error }: { error?: string }) =>
  error && <ErrorText ref={bringIntoView}>{error}</ErrorText>
