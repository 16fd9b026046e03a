import * as buildSettings from '../../../bridge/buildSettings'

/** Addresses of the local model service, and of the maker's model index and release information. */
export function tyvAddresses() {
  const site = appConfig.get('QEM_PRODUCT_SITE') || buildSettings.productSite
  const onSite = (path: string) => new URL(path, site).href
  return {
    service: 'http://127.0.0.1:1809',
    models: onSite('/tyv/models'),
    release: onSite('/tyv/release.json'),
    installScript: onSite('/tyv/install.sh'),
    installPage: onSite('/tyv/index.html#install'),
    aboutPage: onSite('/tyv/index.html'),
    contactPage: onSite('/contact'),
  }
}

export const onService = (address: string, path: string) => address.replace(/\/$/, '') + path
