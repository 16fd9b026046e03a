import {
  type ChatMessage,
  getToolRequests,
  getToolResponses,
  type ToolRequest,
} from '../../../core/chat/chatMessage'

export interface TodoItem {
  readonly text: string
  readonly state: 'pending' | 'current' | 'done'
}

/** The agent's plan, read from a checklist. */
export interface TodoPlan {
  /** Empty when the checklist has none. */
  readonly title: string
  readonly items: readonly TodoItem[]
  readonly doneCount: number
  readonly totalCount: number
  readonly currentItem?: TodoItem
  readonly allDone: boolean
  /** Equal for plans with the same content. */
  readonly signature: string
}

const itemStates: Partial<Record<string, TodoItem['state']>> = {
  ' ': 'pending',
  '>': 'current',
  x: 'done',
  X: 'done',
}

function parseItem(line: string): TodoItem | undefined {
  const [, marker = '', text = ''] = /^\s*-\s+\[(.)\]\s*(.*)$/.exec(line) ?? []
  const state = itemStates[marker]
  return state && { text: text.trim(), state }
}

/** Parses a Markdown checklist, in which `[>]` marks the current step. */
function parseTodoMarkdown(content: string): Pick<TodoPlan, 'title' | 'items'> {
  const items: TodoItem[] = []
  let title: string | undefined
  for (const line of content.split('\n')) {
    const item = parseItem(line)
    if (item) items.push(item)
    else if (line.trim()) title ??= line.trim().replace(/^#+\s*/, '')
  }
  return { title: title ?? '', items }
}

export function buildTodoPlan(content: string): TodoPlan | undefined {
  const { title, items } = parseTodoMarkdown(content)
  if (items.length === 0) return undefined
  const doneCount = items.filter(({ state }) => state === 'done').length
  return {
    title,
    items,
    doneCount,
    totalCount: items.length,
    currentItem: items.find(({ state }) => state === 'current'),
    allDone: doneCount === items.length,
    signature: content,
  }
}

/** Whether the tool writes the agent's plan. Several extensions may provide such a tool. */
export const isPlanCall = (toolName: string) => /(^|__)todo_write$/.test(toolName)

function findPlan({ toolCall }: ToolRequest): TodoPlan | undefined {
  const { name, arguments: input } = toolCall.value
  const isPlan = isPlanCall(name) && typeof input.content === 'string'
  return isPlan ? buildTodoPlan(String(input.content)) : undefined
}

/** Finds the newest plan. Plans whose tool call has failed or was denied don't count. */
export function findLatestTodoPlan(messages: readonly ChatMessage[]): TodoPlan | undefined {
  const failed = new Set<string>()
  for (let index = messages.length - 1; index >= 0; index -= 1) {
    const message = messages[index]
    if (!message) continue
    for (const { id, toolResult } of getToolResponses(message))
      if (toolResult.value.isError) failed.add(id)
    for (const request of getToolRequests(message).reverse()) {
      const plan = failed.has(request.id) ? undefined : findPlan(request)
      if (plan) return plan
    }
  }
  return undefined
}

export const countNonTodoToolCalls = (messages: readonly ChatMessage[]) =>
  messages.flatMap(getToolRequests).filter(({ toolCall }) => !isPlanCall(toolCall.value.name))
    .length
