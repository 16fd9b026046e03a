import * as buildSettings from '../../../bridge/buildSettings'

/** Where the local model service and what the maker tells about it are found. */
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
