import * as buildSettings from '../../../bridge/buildSettings'

/** The provider for users who have no account with any. */
export const recommendedProvider = {
  id: 'custom_deepseek',
  apiKeyPage: new URL('/api_keys', buildSettings.recommendedProviderSite).href,
}
