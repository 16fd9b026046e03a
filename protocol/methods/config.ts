/*
 * Describes the calls that read and change preferences, single config values, the default model
 * and prompt templates, and those that import data during onboarding. Each entry pairs a path with
 * a parameter schema and either a result schema or `nothing`. Entries that address the same thing
 * share a small schema and extend it where they need more. Callers may leave out members with a
 * default, since parameter types come from the input side of the schema.
 */
import { z } from 'zod'
import { jsonMap } from '../kinds'
import { method, noParams, nothing } from '../method'
import { importApplyResult, importCandidate, importSourceKind } from '../records/onboarding'
import { defaultModel, preferenceKey, preferenceValue } from '../records/preferences'
import { promptTemplate, promptTemplateInfo } from '../records/promptTemplates'

/**
 * Read, upsert and remove share this, so an omitted flag means the same in each: `{ key: 'a' }`
 * parses to `{ key: 'a', isSecret: false }`.
 */
const configKey = z.object({ key: z.string(), isSecret: z.boolean().default(false) })
const promptName = z.object({ name: z.string() })
const done = z.object({ message: z.string() })

/**
 * A `config/read` answer without `value` reads as null, so callers can't tell an absent value from
 * a null one.
 */
export const configMethods = {
  preferencesRead: method(
    'preferences/read',
    z.object({ keys: z.array(preferenceKey).default([]) }),
    z.object({ values: z.array(preferenceValue) }),
  ),
  preferencesSave: method(
    'preferences/save',
    z.object({ values: z.array(preferenceValue).default([]) }),
    nothing,
  ),
  configRead: method('config/read', configKey, z.object({ value: z.unknown().default(null) })),
  configUpsert: method('config/upsert', configKey.extend({ value: z.unknown() }), nothing),
  configRemove: method('config/remove', configKey, nothing),
  configReadAll: method('config/read-all', noParams, z.object({ config: jsonMap })),

  defaultsRead: method('defaults/read', noParams, defaultModel),
  defaultsSave: method(
    'defaults/save',
    z.object({ providerId: z.string(), modelId: z.string().nullish() }),
    defaultModel,
  ),
  defaultsClear: method('defaults/clear', noParams, defaultModel),

  configPromptsList: method(
    'config/prompts/list',
    noParams,
    z.object({ prompts: z.array(promptTemplateInfo) }),
  ),
  configPromptsGet: method('config/prompts/get', promptName, promptTemplate),
  configPromptsSave: method(
    'config/prompts/save',
    promptName.extend({ content: z.string() }),
    done,
  ),
  configPromptsReset: method('config/prompts/reset', promptName, done),

  onboardingImportScan: method(
    'onboarding/import/scan',
    z.object({ sources: z.array(importSourceKind).default([]) }),
    z.object({ candidates: z.array(importCandidate) }),
  ),
  onboardingImportApply: method(
    'onboarding/import/apply',
    z.object({
      candidateIds: z.array(z.string()).default([]),
      enableImportedExtensions: z.boolean().default(false),
    }),
    importApplyResult,
  ),
}
