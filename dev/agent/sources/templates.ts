import { rmSync } from 'node:fs'
import { join } from 'node:path'
import type { PromptTemplate, PromptTemplateInfo } from '../../../protocol/records/promptTemplates'
import { readText, writeText } from '../state/files'
import { configFolder } from '../state/folders'

const templates = [
  {
    name: 'system.md',
    description: 'What the agent is told before every conversation',
    defaultContent: 'You are Qem, a helpful agent. Answer briefly.',
  },
  {
    name: 'compaction.md',
    description: 'How a long conversation is summarised',
    defaultContent: 'Summarise the conversation so that the work can go on from it.',
  },
]

const pathOf = (name: string) => join(configFolder, 'prompts', name)

export const listTemplates = (): PromptTemplateInfo[] =>
  templates.map((template) => {
    const userContent = readText(pathOf(template.name))
    return { ...template, userContent, isCustomized: userContent !== undefined }
  })

function findTemplate(name: string): PromptTemplateInfo {
  const found = listTemplates().find((template) => template.name === name)
  if (!found) throw new Error(`There is no prompt template "${name}"`)
  return found
}

export function readTemplate(name: string): PromptTemplate {
  const { defaultContent, userContent, isCustomized } = findTemplate(name)
  return { name, content: userContent ?? defaultContent, defaultContent, isCustomized }
}

export const saveTemplate = (name: string, content: string): void =>
  writeText(pathOf(findTemplate(name).name), content)

export const resetTemplate = (name: string): void =>
  rmSync(pathOf(findTemplate(name).name), { force: true })
