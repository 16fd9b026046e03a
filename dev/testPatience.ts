import { vi } from 'vitest'

// How long tests wait for what may never come. On a busy machine even a small step can take
// seconds, and none of these limits is what a test is about.
const patienceMs = 20_000

const { waitFor } = vi
vi.waitFor = (check, options = patienceMs) => waitFor(check, options)

// Only tests that use the library load it.
vi.mock('@testing-library/react', async (importOriginal) => {
  const library = await importOriginal<typeof import('@testing-library/react')>()
  library.configure({ asyncUtilTimeout: patienceMs })
  return library
})
