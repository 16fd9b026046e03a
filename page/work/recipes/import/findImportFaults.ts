import { recipeLinkStart } from '../../../core/recipes/recipeLinks'

const maxFileBytes = 1_048_576
const fileTooLarge = 'File is too large, max size is 1MB'

interface ImportSource {
  deeplink: string
  file?: Pick<File, 'size'>
}

/** Validation errors by field. */
export function findImportFaults({ deeplink, file }: ImportSource): {
  deeplink?: string
  file?: string
} {
  const link = deeplink.trim()
  if (!link && !file) return { deeplink: 'Either of deeplink or recipe file are required' }
  return {
    deeplink:
      link && !link.startsWith(recipeLinkStart)
        ? `Invalid deeplink format. Expected: ${recipeLinkStart}...`
        : undefined,
    file: file && file.size > maxFileBytes ? fileTooLarge : undefined,
  }
}
