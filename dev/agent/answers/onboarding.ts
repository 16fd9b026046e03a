import { applyImport, findImports } from '../extensions/imports'
import type { Answers } from './answers'

export const onboardingAnswers: Pick<Answers, 'onboardingImportScan' | 'onboardingImportApply'> = {
  onboardingImportScan: ({ sources }) => ({
    candidates: findImports()
      .filter(({ sourceKind }) => sources.length === 0 || sources.includes(sourceKind))
      .map(({ extensions: _, ...candidate }) => candidate),
  }),
  onboardingImportApply: ({ candidateIds, enableImportedExtensions }) =>
    applyImport(candidateIds, enableImportedExtensions),
}
