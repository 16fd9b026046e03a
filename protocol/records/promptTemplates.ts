import { z } from 'zod'

export const promptTemplateInfo = z.object({
  name: z.string(),
  description: z.string(),
  defaultContent: z.string(),
  userContent: z.string().nullish(),
  isCustomized: z.boolean(),
})
export type PromptTemplateInfo = z.output<typeof promptTemplateInfo>

export const promptTemplate = z.object({
  name: z.string(),
  content: z.string(),
  defaultContent: z.string(),
  isCustomized: z.boolean(),
})
export type PromptTemplate = z.output<typeof promptTemplate>
