import { renderHook, waitFor } from '@testing-library/react'
import { beforeEach, expect, test, vi } from 'vitest'
import { getServerCapabilities } from '../session/serverCapabilities'
import { stubBridge } from '../testBackend'
import { FeaturesProvider, useFeatures } from './FeaturesProvider'

vi.mock('../session/serverCapabilities')

beforeEach(() => {
  stubBridge()
  vi.spyOn(console, 'warn').mockReturnValue()
})

test.each([
  ['that runs models', async () => ({ localInference: true, recipeParameterScopes: true }), true],
  ['that does not answer', () => Promise.reject(new Error('Gone')), false],
])('the features of a backend %s', async (_case, answer, localInference) => {
  vi.mocked(getServerCapabilities).mockImplementation(answer)
  const { result } = renderHook(useFeatures, { wrapper: FeaturesProvider })
  expect(result.current).toEqual({ localInference: false, isLoading: true })
  await waitFor(() => expect(result.current).toEqual({ localInference, isLoading: false }))
})
