/** The maker's addresses, set for each build. */
export const buildSettings = {
  productSite: 'https://qem.example',
  platformUrl: 'https://aqo.example',
  contactEmail: 'partners@quon.example',
  /** The folder with the files of the brand font. Without one the system's own font serves. */
  brandFontUrl: '',
}
