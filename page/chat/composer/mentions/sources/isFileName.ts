const fileExtensions = new Set(
  `txt md js ts jsx tsx py java cpp c h css html json xml yaml yml toml ini cfg sh bat ps1 rb go rs
  php sql r scala swift kt dart vue svelte astro scss less readme license changelog contributing
  gitignore dockerignore editorconfig prettierrc eslintrc png jpg jpeg gif svg ico webp bmp tiff tif
  ai eps sketch fig xd psd pdf doc docx xls xlsx ppt pptx`.split(/\s+/),
)
const plainFileNames = new Set([
  'readme',
  'license',
  'changelog',
  'contributing',
  'dockerfile',
  'makefile',
])

/** Recognises a file by its name. Other names must be listed to tell files from folders. */
export function isFileName(name: string): boolean {
  const [ending = '', ...rest] = name.toLowerCase().split('.').reverse()
  return (rest.length > 0 ? fileExtensions : plainFileNames).has(ending)
}
