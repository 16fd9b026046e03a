import { vi } from 'vitest'

// Generous, since even a small step can take seconds on a busy machine.
const timeoutMs = 20_000

const { waitFor } = vi
vi.waitFor = (check, options = timeoutMs) => waitFor(check, options)

// Configured on import, so that tests without this library don't load it.
vi.mock('@testing-library/react', async (importOriginal) => {
  const library = await importOriginal<typeof import('@testing-library/react')>()
  library.configure({ asyncUtilTimeout: timeoutMs })
  return library
})
