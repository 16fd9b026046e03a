/** The maker's addresses, set for each build. */
export const buildSettings = {
  productSite: 'https://qem.example',
  platformUrl: 'https://aqo.example',
  contactEmail: 'partners@quon.example',
  /** Where new users get a key for the provider that they are pointed to. */
  recommendedProviderSite: 'https://platform.deepseek.com',
  /** The folder with the files of the brand font. Without one the system's own font serves. */
  brandFontUrl: '',
}
