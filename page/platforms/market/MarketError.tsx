import { ErrorText } from '../../ui/ErrorText'
import { bringIntoView } from '../bringIntoView'

/** Why the last thing that was tried here has failed. */
export const MarketError = ({ error }: { error?: string }) =>
  error && <ErrorText ref={bringIntoView}>{error}</ErrorText>
